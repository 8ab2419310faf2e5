import { execFile } from 'node:child_process'
import { promisify } from 'node:util'

/** Without a UTF-8 locale the browser can't tell the paths of files with Chinese names. Where there is one, it stays. */
export async function localeVariables(): Promise<{ LC_ALL?: string }> {
  // Only this tells whether the locale that the variables name is installed. Other systems than Linux need none.
  const { stdout } = await promisify(execFile)('locale', ['charmap']).catch(() => ({ stdout: 'UTF-8' }))
  return stdout.trim() === 'UTF-8' ? {} : { LC_ALL: 'C.UTF-8' }
}
