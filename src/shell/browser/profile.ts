import { existsSync } from 'node:fs'
import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'

const preferences = {
  // No switch stops the translation bubble, which covers the close button.
  translate: { enabled: false },
  profile: {
    // The cloud's servers are another site than the app's pages, and its cookies don't say that they are meant for both.
    cookie_controls_mode: 0,
    block_third_party_cookies: false,
    default_content_setting_values: { legacy_cookie_access: 1 },
  },
}

/** Makes the browser's own folder, readable by this user only. An existing one stays as it is. */
export async function prepareProfile(folder: string) {
  const file = join(folder, 'Default', 'Preferences')
  if (existsSync(file)) return
  await mkdir(join(folder, 'Default'), { recursive: true, mode: 0o700 })
  await writeFile(file, JSON.stringify(preferences), { mode: 0o600 })
}
