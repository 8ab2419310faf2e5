import { partition } from 'lodash-es'
import { AccUploadClient } from '@pages/channels'
import { type CloudFileItem, cloudFilesStore, RootDirType } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import type { FileInfo, FileTree } from '@shared/exposed'
import { uuid } from '@shared/registry'

/** Stays with an upload until its files enter the cloud's folders. */
export interface UploadState {
  /** The class that sees them at once. */
  classUid?: string
  /** The items that the teacher has agreed to lose then, if they still have the name. */
  replacedUids?: string[]
}

export interface UploadOptions {
  /** The teacher's own files, when absent. */
  groupId?: RootDirType
  /** The cloud folder that takes the files in; the open one, when absent. */
  parentDirUid?: string
  extraState?: UploadState
}

interface CheckedUpload extends UploadOptions {
  parentDirUid: string
  /** What has the names of the uploads now. */
  replaced: CloudFileItem[]
}

export const targetOf = ({ parentDirUid }: UploadOptions) =>
  parentDirUid ?? cloudFilesStore.get().breadcrumbs.at(-1)!.key

export async function uploadFiles(files: FileInfo[], { replaced, ...options }: CheckedUpload) {
  const [replacing, others] = partition(files, ({ fileName }) => replaced.some(({ name }) => name === fileName))
  if (others.length) await startFiles(others, options)
  if (replacing.length) await startFiles(replacing, { ...options, extraState: replacingState(options, replaced) })
}

const replacingState = ({ extraState }: UploadOptions, replaced: CloudFileItem[]): UploadState => ({
  ...extraState,
  replacedUids: replaced.map(({ uid }) => uid),
})

function startFiles(files: FileInfo[], options: Omit<CheckedUpload, 'replaced'>) {
  const { groupId = RootDirType.myfile, parentDirUid, extraState } = options
  const { storageUid } = GlobalStore.get()
  return AccUploadClient.uploadFiles({
    taskUid: uuid(),
    groupId,
    extraState: extraState && JSON.stringify(extraState),
    files: files.map(({ fileName, filePath, fileSize }) => ({
      transferUid: uuid(),
      filePath,
      totalSize: fileSize,
      name: fileName,
      parentUid: parentDirUid,
      storageUid,
    })),
  })
}

/** All files below a folder. */
export const flattenDirFiles = ({ children = [] }: FileTree): FileTree[] =>
  children.flatMap((child) => (child.isDir ? flattenDirFiles(child) : child))

/** The cloud's folders are made from `dirInfo` once the files are there. */
export function uploadFolder(dirInfo: FileTree, options: CheckedUpload) {
  const { groupId = RootDirType.myfile, parentDirUid: parentUid } = options
  const replaced = options.replaced.filter(({ name }) => name === dirInfo.fileName)
  const extra = replaced.length > 0 ? replacingState(options, replaced) : options.extraState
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
