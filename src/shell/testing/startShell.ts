import { mkdtemp, mkdir, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { launch } from '../launch.ts'
import type { LaunchOptions, Shell } from '../types.ts'

/** A running shell with a profile and pages of its own. `end` leaves nothing behind. */
export async function startShell(pages: Record<string, string>, options: Partial<LaunchOptions> = {}) {
  const folder = await mkdtemp(join(tmpdir(), 'shell-test-'))
  for (const [name, text] of Object.entries(pages)) {
    const file = join(folder, 'pages', name)
    await mkdir(dirname(file), { recursive: true })
    await writeFile(file, text)
  }
  const shell: Shell = launch({
    name: 'test',
    version: '1.0.0',
    profile: join(folder, 'profile'),
    pages: join(folder, 'pages'),
    headless: true,
    exit: () => {},
    ...options,
  })
  const end = async () => {
    await shell.app.quit()
    await rm(folder, { recursive: true, force: true, maxRetries: 5 })
  }
  try {
    await shell.app.lock(() => {})
    await shell.app.ready
  } catch (error) {
    await end()
    throw error
  }
  return { shell, folder, end }
}
