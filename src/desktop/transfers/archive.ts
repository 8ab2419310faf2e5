import { createReadStream, createWriteStream } from 'node:fs'
import { mkdir, rename, rm, stat } from 'node:fs/promises'
import { dirname } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { nanoid } from 'nanoid'
import { ZipFile } from 'yazl'
import { type FolderEntry, readFolder } from '../files'

/** A file of the archive and its name there, with "/" between folders. A name that ends in "/" is a folder. */
export interface ArchiveEntry {
  path: string
  name: string
}

/** Writes a zip file, quickly rather than small. It appears when it is whole. */
export async function writeArchive(target: string, entries: ArchiveEntry[]) {
  const zip = new ZipFile()
  for (const { path, name } of entries) {
    const { mtime, mode } = await stat(path)
    if (name.endsWith('/')) {
      zip.addEmptyDirectory(name, { mtime, mode })
      continue
    }
    // Not `addFile`, which fails when a file grows meanwhile, as logs do.
    zip.addReadStreamLazy(name, { mtime, mode, compressionLevel: 1 }, (open) => open(null, createReadStream(path)))
  }
  zip.end()

  await mkdir(dirname(target), { recursive: true })
  const aside = `${target}.${nanoid()}`
  try {
    await new Promise<void>((resolve, reject) => {
      // A file that can't be read is told by the archive, not by its stream.
      zip.on('error', reject)
      pipeline(zip.outputStream, createWriteStream(aside)).then(resolve, reject)
    })
    await rename(aside, target)
  } catch (error) {
    await rm(aside, { force: true })
    throw error
  }
}

/** Everything in a folder, under the name that the folder has in the archive. What can't be read is left out. */
export async function folderEntries(folder: string, name: string): Promise<ArchiveEntry[]> {
  const { entries } = await readFolder(folder)
  return toArchive({ name, path: folder, size: 0, entries })
}

function toArchive({ entries, path, name }: FolderEntry): ArchiveEntry[] {
  if (!entries) return [{ path, name }]
  if (entries.length === 0) return [{ path, name: `${name}/` }]
  return entries.flatMap((entry) => toArchive({ ...entry, name: `${name}/${entry.name}` }))
}
