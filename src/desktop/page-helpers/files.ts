import type { FileInfo, FileTree } from '@shared/exposed'
import { normalizeFileNames } from '@shared/fileNames'
import { uuid } from '@shared/registry'
import { mkdir, readdir, rename, stat, unlink } from 'node:fs/promises'
import { basename, join } from 'node:path'

const statOrNothing = (path: string) => stat(path).catch(() => undefined)

interface Entry extends FileInfo {
  isDir: boolean
}

/** The entries of a folder in the order in which the system lists them. */
async function* entriesOf(folder: string): AsyncGenerator<Entry> {
  for (const entry of await readdir(folder, { withFileTypes: true })) {
    const filePath = join(folder, entry.name)
    const info = await stat(filePath)
    const isDir = info.isDirectory()
    // A link to a folder above would lead round for ever.
    if (isDir && entry.isSymbolicLink()) continue
    yield { fileName: entry.name, fileSize: info.size, filePath, isDir }
  }
}

const tooMany = () => new Error('maxCount error')

/** The folder with everything in it. Fails when it holds more files than `maxCount`. */
export async function getDirAllTreeFileInfo(folder: string, maxCount: number): Promise<FileTree> {
  const total = { count: 0, bytes: 0 }

  async function childrenOf(path: string): Promise<FileTree[]> {
    const children: FileTree[] = []
    for await (const { isDir, ...info } of entriesOf(path)) {
      const file = { ...info, fileUid: uuid() }
      if (isDir) {
        children.push({ ...file, isDir, children: await childrenOf(info.filePath) })
        continue
      }
      children.push(file)
      total.count++
      total.bytes += info.fileSize
      if (total.count > maxCount) throw tooMany()
    }
    return children
  }

  const root = { fileName: basename(folder), filePath: folder, fileSize: 0, isDir: true, fileUid: uuid() }
  const children = await childrenOf(folder)
  return { ...root, children, totalCount: total.count, totalFileSize: total.bytes }
}

/** All files below the folder. */
export async function getDirAllFileInfo(folder: string, maxCount: number): Promise<FileInfo[]> {
  const files: FileInfo[] = []
  async function walk(path: string) {
    for await (const { isDir, ...file } of entriesOf(path)) {
      if (isDir) await walk(file.filePath)
      else files.push(file)
      if (files.length > maxCount) throw tooMany()
    }
  }
  await walk(folder)
  return files
}

/** Paths that are no files are left out. */
export async function getFileInfoByFilePath(paths: string[]): Promise<FileInfo[]> {
  const infos = await Promise.all(paths.map(statOrNothing))
  return paths.flatMap((filePath, index) => {
    const info = infos[index]
    return info?.isFile() ? [{ fileName: basename(filePath), fileSize: info.size, filePath }] : []
  })
}

/** True when at least one of the paths is a folder. */
export async function existDir(paths: string[]): Promise<boolean> {
  const infos = await Promise.all(paths.map(statOrNothing))
  return infos.some((info) => info?.isDirectory())
}

export async function generateDirPath(path: string) {
  await mkdir(path, { recursive: true })
}

export async function batchNormalizeFileNameByDirPath(folder: string[], names: string[]): Promise<string[]> {
  return normalizeFileNames(await readdir(join(...folder)), names)
}

// Pages don't wait for these two and have no way to hear of a failure.
export const deletePath = (path: string) => unlink(path).catch(() => {})
export const renamePath = (from: string, to: string) => rename(from, to).catch(() => {})
