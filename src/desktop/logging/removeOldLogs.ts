import { readdir, stat, unlink } from 'node:fs/promises'
import { join } from 'node:path'

const keptMs = 14 * 24 * 60 * 60 * 1000

/** Deletes every file of the folder that nobody has read for 14 days, except the one in use. */
export async function removeOldLogs(folder: string, fileInUse: string, now = Date.now()) {
  const names = await readdir(folder).catch(() => [])
  await Promise.all(
    names
      .filter((name) => name !== fileInUse)
      .map(async (name) => {
        const path = join(folder, name)
        const file = await stat(path)
        if (file.isFile() && now - file.atimeMs > keptMs) await unlink(path)
      })
      // A file that can't be deleted now is tried again at the next start.
      .map((removal) => removal.catch(() => {})),
  )
}
