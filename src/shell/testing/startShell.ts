import { mkdtemp, mkdir, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { launch } from '../launch.ts'
import type { LaunchOptions, Shell } from '../types.ts'

/** Pages run only scripts that are files. A test may write them into the page all the same. */
export function withScriptFiles(pages: Record<string, string>): Record<string, string> {
  return Object.fromEntries(
    Object.entries(pages).flatMap(([name, text]) => {
      const scripts: [string, string][] = []
      const html = text.replace(/<script>(.*?)<\/script>/gs, (_, script: string) => {
        scripts.push([`${name}.${scripts.length}.js`, script])
        return `<script src="/${scripts.at(-1)![0]}"></script>`
      })
      return [[name, html], ...scripts]
    }),
  )
}

/** A running shell with a profile and pages of its own. `end` leaves nothing behind. */
export async function startShell(pages: Record<string, string>, options: Partial<LaunchOptions> = {}) {
  const folder = await mkdtemp(join(tmpdir(), 'shell-test-'))
  for (const [name, text] of Object.entries(withScriptFiles(pages))) {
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
