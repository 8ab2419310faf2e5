import { AccUploadClient } from '@pages/channels'
import { askTeacher } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { checkChildNames, checkStorageEnough, deleteFilesAndDirs, maxUploadItemSize, RootDirType } from '../../model'
import { notifyUpdate } from '../../views'
import { UploadRefusal } from './UploadRefusal'

export interface UploadItem {
  fileName: string
  filePath: string
  /** Bytes, of a folder with all that is in it. */
  size: number
  isDir?: boolean
}

export function refuseLargeItems(items: Pick<UploadItem, 'size'>[]) {
  if (items.some(({ size }) => size > maxUploadItemSize)) throw new UploadRefusal('上传失败，单个项目已超1G')
}

/** Makes sure that the cloud takes the items into that folder; items of the same names go first. */
export async function checkUpload(items: UploadItem[], parentDirUid: string) {
  const uploads = await AccUploadClient.listRecords([RootDirType.myfile, RootDirType.classes])
  const paths = new Set(uploads.filter(({ parentUid }) => parentUid === parentDirUid).map(({ path }) => path))
  if (items.some(({ filePath }) => paths.has(filePath))) throw new UploadRefusal('上传失败，请勿重复上传')

  const storageFileSize = String(items.reduce((sum, { size }) => sum + size, 0))
  const hasRoom = await checkStorageEnough({ storageUid: GlobalStore.get().storageUid, storageFileSize })
  if (hasRoom !== true) throw new UploadRefusal('上传失败，存储空间已满')

  await replaceSameNames(items, parentDirUid)
}

async function replaceSameNames(items: UploadItem[], dirUid: string) {
  const namesOf = (folders: boolean) =>
    items.filter(({ isDir = false }) => isDir === folders).map(({ fileName }) => fileName)
  const taken = await checkChildNames({ fileNames: namesOf(false), dirNames: namesOf(true), dirUid })
  if (taken.length === 0) return
  const isAgreed = await askTeacher({
    title: '列表中已存在同名文件，确认替换？',
    content: '替换后，正在上传的文件将会替换原文件',
    okText: '确认替换',
    cancelText: '取 消',
  })
  if (!isAgreed) throw new UploadRefusal()

  try {
    await deleteFilesAndDirs({
      fileUids: taken.flatMap(({ fileInfoResp }) => fileInfoResp?.fileUid ?? []),
      dirUids: taken.flatMap(({ dirInfoResp }) => dirInfoResp?.dirUid ?? []),
    })
  } catch {
    throw new UploadRefusal('替换失败')
  }
  void notifyUpdate(false)
}
