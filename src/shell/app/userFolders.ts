import { readFileSync } from 'node:fs'
import { homedir } from 'node:os'
import { join } from 'node:path'
import type { UserFolder } from '../types.ts'

const folders: Record<Exclude<UserFolder, 'userData' | 'temp' | 'home'>, { key: string; usual: string }> = {
  desktop: { key: 'XDG_DESKTOP_DIR', usual: 'Desktop' },
  documents: { key: 'XDG_DOCUMENTS_DIR', usual: 'Documents' },
  downloads: { key: 'XDG_DOWNLOAD_DIR', usual: 'Downloads' },
  pictures: { key: 'XDG_PICTURES_DIR', usual: 'Pictures' },
}

/** The user's well-known folders. Linux desktops keep their names, which follow the language, in a file. */
export function userFolder(name: Exclude<UserFolder, 'userData' | 'temp'>): string {
  if (name === 'home') return homedir()
  if (!Object.hasOwn(folders, name)) throw new Error(`There is no user folder “${name}”.`)
  const { key, usual } = folders[name]
  const named = new RegExp(`^${key}="(.*)"`, 'm').exec(readUserDirs())?.[1]
  return named ? named.replace('$HOME', homedir()) : join(homedir(), usual)
}

function readUserDirs() {
  const config = process.env.XDG_CONFIG_HOME || join(homedir(), '.config')
  try {
    return readFileSync(join(config, 'user-dirs.dirs'), 'utf8')
  } catch {
    // Many systems have none; the usual names hold.
    return ''
  }
}
