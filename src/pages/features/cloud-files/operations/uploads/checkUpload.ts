import { maxUploadItemSize, RootDirType } from '../../model'
import type { FileTools } from '../fileTools'

/** An upload that doesn't begin. Without a message the teacher has decided so. */
export class UploadRefusal extends Error {}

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
export async function checkUpload(tools: FileTools, items: UploadItem[], parentDirUid: string) {
  const { store, requests, accUpload } = tools
  const running = await accUpload.listRecords([RootDirType.myfile, RootDirType.classes])
  const paths = new Set(running.filter(({ parentUid }) => parentUid === parentDirUid).map(({ path }) => path))
  if (items.some(({ filePath }) => paths.has(filePath))) throw new UploadRefusal('上传失败，请勿重复上传')

  const bytes = items.reduce((sum, { size }) => sum + size, 0)
  const hasRoom = await requests.checkStorageEnough({
    storageUid: store.get().storageUid,
    storageFileSize: String(bytes),
  })
  if (hasRoom !== true) throw new UploadRefusal('上传失败，存储空间已满')

  await replaceSameNames(tools, items, parentDirUid)
}

async function replaceSameNames({ requests, ask, notifyUpdate }: FileTools, items: UploadItem[], dirUid: string) {
  const namesOf = (folders: boolean) =>
    items.filter(({ isDir = false }) => isDir === folders).map(({ fileName }) => fileName)
  const taken = await requests.checkChildNames({ fileNames: namesOf(false), dirNames: namesOf(true), dirUid })
  if (taken.length === 0) return
  const isAgreed = await ask({
    title: '列表中已存在同名文件，确认替换？',
    content: '替换后，正在上传的文件将会替换原文件',
    okText: '确认替换',
    cancelText: '取 消',
  })
  if (!isAgreed) throw new UploadRefusal()

  try {
    await requests.deleteFilesAndDirs({
      fileUids: taken.flatMap(({ fileInfoResp }) => fileInfoResp?.fileUid ?? []),
      dirUids: taken.flatMap(({ dirInfoResp }) => dirInfoResp?.dirUid ?? []),
    })
  } catch {
    throw new UploadRefusal('替换失败')
  }
  void notifyUpdate(false)
}
