import { AccUploadClient } from '@pages/channels'
import { GlobalStore } from '@pages/stores/global'
import type { FileInfo, FileTree } from '@shared/exposed'
import { uuid } from '@shared/registry'
import { cloudFilesStore, RootDirType } from '../../model'

export interface UploadOptions {
  /** The teacher's own files, when absent. */
  groupId?: RootDirType
  /** The cloud folder that takes the files in; the open one, when absent. */
  parentDirUid?: string
  /** Found again in the records of the uploads. */
  extraState?: unknown
}

export const targetOf = ({ parentDirUid }: UploadOptions) =>
  parentDirUid ?? cloudFilesStore.get().breadcrumbs.at(-1)!.key

export function uploadFiles(files: FileInfo[], options: UploadOptions) {
  const { groupId = RootDirType.myfile, extraState } = options
  const { storageUid } = GlobalStore.get()
  return AccUploadClient.uploadFiles({
    taskUid: uuid(),
    groupId,
    extraState: extraState === undefined ? undefined : JSON.stringify(extraState),
    files: files.map(({ fileName, filePath, fileSize }) => ({
      transferUid: uuid(),
      filePath,
      totalSize: fileSize,
      name: fileName,
      parentUid: targetOf(options),
      storageUid,
    })),
  })
}

const flattenDirFiles = ({ children = [] }: FileTree): FileTree[] =>
  children.flatMap((child) => (child.isDir ? flattenDirFiles(child) : child))

/** The cloud's folders are made from `dirInfo` once the files are there. */
export function uploadFolder(dirInfo: FileTree, options: UploadOptions) {
  const { groupId = RootDirType.myfile, extraState: extra } = options
  const parentUid = targetOf(options)
  return AccUploadClient.uploadDir({
    taskUid: uuid(),
    groupId,
    totalSize: 0,
    extraState: JSON.stringify({ storageUid: GlobalStore.get().storageUid, dirInfo, parentUid, extra }),
    parentUid,
    dirName: dirInfo.fileName,
    files: flattenDirFiles(dirInfo).map(({ fileUid, filePath, fileSize, fileName }) => ({
      transferUid: fileUid,
      filePath,
      totalSize: fileSize,
      name: fileName,
    })),
  })
}
