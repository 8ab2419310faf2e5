import { partition } from 'lodash-es'
import { AccUploadClient } from '@pages/channels'
import { cloudFilesStore, RootDirType } from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import type { FileInfo, FileTree } from '@shared/exposed'
import { uuid } from '@shared/registry'

/** Stays with an upload until its files enter the cloud's folders. */
export interface UploadState {
  /** The class that sees them at once. */
  classUid?: string
  /** What has the same name in the folder goes then. */
  replaces?: boolean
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
  /** Names that the items take over from others. */
  takenNames: Set<string>
}

export const targetOf = ({ parentDirUid }: UploadOptions) =>
  parentDirUid ?? cloudFilesStore.get().breadcrumbs.at(-1)!.key

export async function uploadFiles(files: FileInfo[], { takenNames, ...options }: CheckedUpload) {
  const [replacing, others] = partition(files, ({ fileName }) => takenNames.has(fileName))
  if (others.length) await startFiles(others, options)
  if (replacing.length) await startFiles(replacing, { ...options, extraState: replacingState(options) })
}

const replacingState = ({ extraState }: UploadOptions): UploadState => ({ ...extraState, replaces: true })

function startFiles(files: FileInfo[], options: Omit<CheckedUpload, 'takenNames'>) {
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
  const { groupId = RootDirType.myfile, parentDirUid: parentUid, takenNames } = options
  const extra = takenNames.has(dirInfo.fileName) ? replacingState(options) : options.extraState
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
