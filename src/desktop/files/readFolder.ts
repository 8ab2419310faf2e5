import { constants } from 'node:fs'
import { access, readdir, realpath, stat } from 'node:fs/promises'
import { join, relative } from 'node:path'

/** A file, or a folder with its entries. */
export interface FolderEntry {
  name: string
  path: string
  /** Bytes of a file, 0 for a folder. */
  size: number
  entries?: FolderEntry[]
}

export interface FolderContent {
  /** In the order in which the system lists them. */
  entries: FolderEntry[]
  /** What can't be read, by its path below the folder. It doesn't keep the rest away. */
  leftOut: string[]
}

/** Everything in a folder, also behind links. Fails when it holds more files than `maxFiles`. */
export async function readFolder(folder: string, maxFiles = Infinity): Promise<FolderContent> {
  const leftOut: string[] = []
  const seenFolders = new Set([await realpath(folder)])
  let files = 0

  async function read(path: string): Promise<FolderEntry[]> {
    const names = await readdir(path)
    const found = await Promise.all(names.map((name) => inspect(join(path, name))))
    const entries: FolderEntry[] = []
    for (const [index, name] of names.entries()) {
      const entry = { name, path: join(path, name), size: 0 }
      const kind = found[index]
      if (kind === undefined) {
        leftOut.push(relative(folder, entry.path))
      } else if ('size' in kind) {
        if (++files > maxFiles) throw new Error('maxCount error')
        entries.push({ ...entry, ...kind })
      } else if (!seenFolders.has(kind.realPath)) {
        // Links may lead round for ever, so each folder is read once.
        seenFolders.add(kind.realPath)
        entries.push({ ...entry, entries: await read(entry.path) })
      }
    }
    return entries
  }
  return { entries: await read(folder), leftOut }
}

/** Nothing for what can't be read: a broken link, a folder without rights, a name in another encoding, a socket. */
async function inspect(path: string): Promise<{ size: number } | { realPath: string } | undefined> {
  try {
    const info = await stat(path)
    if (info.isDirectory()) {
      await access(path, constants.R_OK | constants.X_OK)
      return { realPath: await realpath(path) }
    }
    if (!info.isFile()) return undefined
    await access(path, constants.R_OK)
    return { size: info.size }
  } catch {
    return undefined
  }
}
