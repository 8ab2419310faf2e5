import { rmSync } from 'node:fs'
import { lstat, rm } from 'node:fs/promises'

// Links inside a folder are deleted themselves; what they point to stays.

/** Deletes a folder with everything in it. A missing one is no error. */
export function deleteDir(path: string) {
  rmSync(path, { recursive: true, force: true })
}

/** The same in the background. What can't be deleted stays. */
export async function deleteDirAsync(path: string) {
  try {
    if ((await lstat(path)).isDirectory()) await rm(path, { recursive: true, force: true })
  } catch {
    // Callers only tidy up.
  }
}
