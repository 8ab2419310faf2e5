import { accessSync, chmodSync, constants, lstatSync, mkdirSync, readdirSync, renameSync, statSync } from 'node:fs'
import { join } from 'node:path'

/** Of folders such as /tmp, where users may only delete what is theirs. */
const sharedByAll = 0o1000

/**
 * Makes the folder, or closes one that exists, so that no other user of this machine gets at anything below it. What
 * lies inside needs no rights of its own.
 */
export function makePrivateFolder(path: string) {
  try {
    mkdirSync(path, { recursive: true, mode: 0o700 })
    if (statSync(path).mode & sharedByAll) throw new Error('all users share it. Name a folder in it.')
    // A folder that exists keeps its rights, and an earlier version left it open. Windows has no such rights.
    chmodSync(path, 0o700)
    accessSync(path, constants.W_OK)
  } catch (cause) {
    throw new Error(
      `The folder ${path} can't be used for the app's data: ${reasons[(cause as NodeJS.ErrnoException).code!] ?? (cause as Error).message}`,
      { cause },
    )
  }
}

/** Moves aside what another user has left in the folder and this one can't use, as after a start by the administrator. */
export function setAsideWhatIsClosed(folder: string) {
  for (const entry of readdirSync(folder, { withFileTypes: true })) {
    const path = join(folder, entry.name)
    const rights = constants.R_OK | constants.W_OK | (entry.isDirectory() ? constants.X_OK : 0)
    try {
      if (!entry.name.includes(asideMark)) accessSync(path, rights)
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'EACCES') setAside(path, error)
    }
  }
}

/** Makes a folder within the app's own one. What already stands there and is no folder is moved aside. */
export function makeOwnFolder(path: string) {
  const make = () => mkdirSync(path, { recursive: true, mode: 0o700 })
  try {
    make()
  } catch (error) {
    setAside(path, error)
    make()
  }
}

const asideMark = '.unusable-'
/** The last two tell of links that lead nowhere. */
const unusable = new Set(['EACCES', 'EPERM', 'EEXIST', 'ENOTDIR', 'EISDIR', 'ENOENT', 'ELOOP'])

/**
 * One entry that can't be used must not keep the app from starting. It may still be of use to somebody, so it stays.
 * Throws the error again when it says something else, such as a full disk.
 */
export function setAside(path: string, error: unknown) {
  if (!unusable.has((error as NodeJS.ErrnoException).code!) || !lstatSync(path, { throwIfNoEntry: false })) throw error
  const place = path + asideMark + Date.now()
  renameSync(path, place)
  console.error(`${path} could not be used and is now ${place}.`)
}

const reasons: Record<string, string> = {
  EACCES: 'this user may not write there. Give yourself the right, or name another folder.',
  EPERM: 'it belongs to another user. Name another folder.',
  EROFS: 'its disk can only be read. Name a folder on another disk.',
  ENOTDIR: 'there is a file in its place. Move it away, or name another folder.',
  EEXIST: 'there is a file in its place. Move it away, or name another folder.',
  ENOSPC: 'the disk is full. Free some space, then try again.',
}
