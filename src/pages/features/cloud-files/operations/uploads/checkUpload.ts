import { AccUploadClient } from '@pages/channels'
import { askTeacher } from '@pages/features/shared'
import {
  checkChildNames,
  checkStorageEnough,
  type CloudFileItem,
  maxUploadItemSize,
  RootDirType,
  toCloudFileItems,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { refuseIfAny, UploadRefusal } from './UploadRefusal'

export interface UploadItem {
  fileName: string
  filePath: string
  /** Bytes, of a folder with all that is in it. */
  size: number
  isDir?: boolean
}

export const refuseLargeItems = (items: Pick<UploadItem, 'fileName' | 'size'>[]) =>
  refuseIfAny(items, ({ size }) => size > maxUploadItemSize, '上传失败，单个项目已超1G')

/**
 * Makes sure that the cloud takes the items into that folder. Gives what has their names there and, as the teacher has
 * agreed, goes once the new ones are there.
 */
export async function checkUpload(items: UploadItem[], parentDirUid: string): Promise<CloudFileItem[]> {
  const uploads = await AccUploadClient.listRecords([RootDirType.myfile, RootDirType.classes])
  const paths = new Set(uploads.filter(({ parentUid }) => parentUid === parentDirUid).map(({ path }) => path))
  refuseIfAny(items, ({ filePath }) => paths.has(filePath), '上传失败，请勿重复上传')

  const storageFileSize = String(items.reduce((sum, { size }) => sum + size, 0))
  const hasRoom = await checkStorageEnough({ storageUid: GlobalStore.get().storageUid, storageFileSize })
  if (hasRoom !== true) throw new UploadRefusal('上传失败，存储空间已满')

  return askForTakenNames(items, parentDirUid)
}

async function askForTakenNames(items: UploadItem[], dirUid: string) {
  const namesOf = (folders: boolean) =>
    items.filter(({ isDir = false }) => isDir === folders).map(({ fileName }) => fileName)
  const taken = await checkChildNames({ fileNames: namesOf(false), dirNames: namesOf(true), dirUid })
  if (taken.length > 0 && !(await askToReplace())) throw new UploadRefusal()
  return toCloudFileItems(taken)
}

const askToReplace = () =>
  askTeacher({
    title: '列表中已存在同名文件，确认替换？',
    content: '替换后，正在上传的文件将会替换原文件',
    okText: '确认替换',
    cancelText: '取 消',
  })
