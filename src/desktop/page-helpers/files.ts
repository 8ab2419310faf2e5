import type { FileInfo, FileTree } from '@shared/exposed'
import { normalizeFileNames } from '@shared/fileNames'
import { uuid } from '@shared/registry'
import { mkdir, readdir, stat } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { deleteFile, fitFileName, type FolderEntry, moveFile, readFolder } from '../files'

const statOrNothing = (path: string) => stat(path).catch(() => undefined)

const fileInfo = ({ name, path, size }: FolderEntry): FileInfo => ({ fileName: name, filePath: path, fileSize: size })

/** The folder with everything in it. Fails when it holds more files than `maxCount`. */
export async function getDirAllTreeFileInfo(folder: string, maxCount: number): Promise<FileTree> {
  const { entries, leftOut } = await readFolder(folder, maxCount)
  const toTree = ({ entries: children, ...entry }: FolderEntry): FileTree => ({
    ...fileInfo(entry),
    fileUid: uuid(),
    ...(children && { isDir: true, children: children.map(toTree) }),
  })
  const files = filesBelow(entries)
  return {
    ...toTree({ name: basename(folder), path: folder, size: 0, entries }),
    totalCount: files.length,
    totalFileSize: files.reduce((sum, { size }) => sum + size, 0),
    leftOut,
  }
}

/** All files below the folder. */
export async function getDirAllFileInfo(folder: string, maxCount: number): Promise<FileInfo[]> {
  return filesBelow((await readFolder(folder, maxCount)).entries).map(fileInfo)
}

const filesBelow = (entries: FolderEntry[]): FolderEntry[] =>
  entries.flatMap((entry) => (entry.entries ? filesBelow(entry.entries) : [entry]))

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
export const deletePath = (path: string) => deleteFile(savedPath(path)).catch(() => {})
export const renamePath = (from: string, to: string) => moveFile(savedPath(from), savedPath(to)).catch(() => {})

/** Downloads change names that this machine can't write. */
const savedPath = (path: string) => join(dirname(path), fitFileName(basename(path)))
