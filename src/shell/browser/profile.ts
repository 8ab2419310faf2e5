import { readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { makeOwnFolder, setAside, setAsideWhatIsClosed } from '../app/privateFolder.ts'
import { appHost, rootPath } from '../origin/AppServer.ts'

// The first window is hidden as soon as it can be found. On a busy machine that takes a while, so it begins tiny: the
// browser takes this for the place where the window was last time.
const rootWindowPlaces = { [appHost + '_' + rootPath]: { left: 0, top: 0, right: 1, bottom: 1, maximized: false } }

/** Our preferences over those that the browser has kept. */
const withOurs = (kept: Record<string, any>) => ({
  ...kept,
  browser: { ...kept.browser, app_window_placement: rootWindowPlaces },
  // No switch stops the translation bubble, which covers the close button.
  translate: { enabled: false },
  // Colleagues share this computer, and the app has its own ways to remember.
  credentials_enable_service: false,
  autofill: { ...kept.autofill, profile_enabled: false, credit_card_enabled: false },
  profile: {
    ...kept.profile,
    password_manager_enabled: false,
    // Embedded sites work as in any browser; what they may not have of the platform, the request rules hold back.
    cookie_controls_mode: 0,
    block_third_party_cookies: false,
    default_content_setting_values: {},
  },
})

/** Passwords, and what was typed into forms. The browser goes on offering them when it may no longer save any. */
const rememberedEntries = ['Login Data', 'Login Data For Account', 'Web Data', 'Account Web Data']

/** Makes the browser's own folder, readable by this user only. Call it while the browser isn't running. */
export async function prepareProfile(folder: string) {
  const own = join(folder, 'Default')
  for (const each of [folder, own]) makeOwnFolder(each)
  setAsideWhatIsClosed(own)
  // Where one file of a database is closed, the browser neither opens it nor begins a new one, and no page could store
  // anything ever again.
  const databases = await readdir(join(own, 'IndexedDB'), { withFileTypes: true }).catch(() => [])
  for (const each of databases) if (each.isDirectory()) setAsideWhatIsClosed(join(own, 'IndexedDB', each.name))
  const file = join(own, 'Preferences')
  // None in a new profile; a spoilt one would be thrown away by the browser too.
  const kept = await readFile(file, 'utf8')
    .then(JSON.parse)
    .catch(() => ({}))
  const write = () => writeFile(file, JSON.stringify(withOurs(kept)), { mode: 0o600 })
  await Promise.all([
    write().catch((error: unknown) => {
      setAside(file, error)
      return write()
    }),
    ...rememberedEntries.map((name) => rm(join(own, name), { force: true })),
  ])
}
