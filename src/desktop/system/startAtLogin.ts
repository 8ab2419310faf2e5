/*
 * Turns the start at login on or off, by a marker file or by an entry in the user's part of the
 * Windows registry.
 */
import { execFile } from 'node:child_process'
import { rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'

const loginItems = 'HKCU\\Software\\Microsoft\\Windows\\CurrentVersion\\Run'

/** The session's own start script looks for this file. */
export const autostartMarker = (userData: string) => join(userData, 'autostart')

export async function setMarker(path: string, enable: boolean) {
  // Removing a missing marker is no error. Writing doesn't create the folder, so it rejects if
  // that is missing.
  if (enable) await writeFile(path, '')
  else await rm(path, { force: true })
}

/** The app then starts without showing a window. */
export async function setLoginItem(appName: string, enable: boolean) {
  // Quotes keep paths with spaces whole. At most one argument of this run, the first after the
  // executable, is carried over.
  const command = [process.execPath, ...process.argv.slice(1, 2)].map((part) => `"${part}"`).join(' ')
  const args = enable
    ? ['ADD', loginItems, '/v', appName, '/t', 'REG_SZ', '/d', `${command} --hidden`, '/f']
    : ['DELETE', loginItems, '/v', appName, '/f']
  await promisify(execFile)('REG', args, { windowsHide: true })
}
