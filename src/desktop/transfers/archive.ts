import { createReadStream, createWriteStream } from 'node:fs'
import { mkdir, readdir, rename, rm, stat } from 'node:fs/promises'
import { dirname, join, relative, sep } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { nanoid } from 'nanoid'
import { ZipFile } from 'yazl'

/** A file of the archive and its name there, with "/" between folders. */
export interface ArchiveEntry {
  path: string
  name: string
}

/** Writes a zip file, quickly rather than small. It appears when it is whole. */
export async function writeArchive(target: string, entries: ArchiveEntry[]) {
  const zip = new ZipFile()
  for (const { path, name } of entries) {
    const { mtime, mode } = await stat(path)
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

/** All files below a folder, under the name that the folder has in the archive. */
export async function folderEntries(folder: string, name: string): Promise<ArchiveEntry[]> {
  const entries = await readdir(folder, { recursive: true, withFileTypes: true })
  return entries
    .filter((entry) => entry.isFile())
    .map((entry) => {
      const path = join(entry.parentPath, entry.name)
      return { path, name: [name, ...relative(folder, path).split(sep)].join('/') }
    })
}
