import { accessSync, chmodSync, constants, mkdirSync, statSync } from 'node:fs'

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

const reasons: Record<string, string> = {
  EACCES: 'this user may not write there. Give yourself the right, or name another folder.',
  EPERM: 'it belongs to another user. Name another folder.',
  EROFS: 'its disk can only be read. Name a folder on another disk.',
  ENOTDIR: 'there is a file in its place. Move it away, or name another folder.',
  EEXIST: 'there is a file in its place. Move it away, or name another folder.',
  ENOSPC: 'the disk is full. Free some space, then try again.',
}
