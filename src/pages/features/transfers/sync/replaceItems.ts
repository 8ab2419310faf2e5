import { difference, union } from 'lodash-es'
import { notifyUpdate } from '@pages/features/cloud-files'
import {
  type CloudFileItem,
  deleteFilesAndDirs,
  fetchFileAndDirInfo,
  FileItemType,
  postShareRecord,
  RootDirType,
  showFileToast,
  splitByType,
  toCloudFileItems,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'

export interface Replacement {
  old: CloudFileItem
  /** The new item; absent when the cloud didn't name it. */
  uid?: string
  /** The class that the new item is there for already. */
  classUid?: string
}

/** Old items go once all classes that see them see the new ones. */
export async function replaceItems(replacements: Replacement[]) {
  if (replacements.length === 0) return
  try {
    for (const { old, uid, classUid } of replacements) await shareAsBefore(old, uid, classUid ? [classUid] : [])
    await deleteFilesAndDirs(splitByType(replacements.map(({ old }) => old)))
    void notifyUpdate()
  } catch {
    showFileToast({ msg: '替换失败' })
  }
}

/** Shares the new item with the classes of the old one. What lies in a folder may have been shared by itself. */
async function shareAsBefore(old: CloudFileItem, uid: string | undefined, classesThere: string[]) {
  const classUids = difference(old.shareClassUids, classesThere)
  if (classUids.length > 0) await share({ ...old, uid }, classUids)
  if (old.type !== FileItemType.folder || !uid) return

  const [before, now] = await Promise.all([listFolder(old.uid), listFolder(uid)])
  for (const item of before) {
    const successor = now.find(({ name, type }) => name === item.name && type === item.type)
    if (successor) await shareAsBefore(item, successor.uid, union(classesThere, classUids))
  }
}

async function share({ uid, type }: Pick<CloudFileItem, 'type'> & { uid?: string }, classUids: string[]) {
  if (!uid) throw new Error('The cloud did not name the new item.')
  // Uploads may finish before the teacher's folders are known.
  if (!findRoot()) await GlobalStore.get().initStorage()
  await postShareRecord({
    initFileAllShareRecord: false,
    rootDirUid: findRoot()!.dirUid,
    fileUids: type === FileItemType.file ? [uid] : [],
    dirUids: type === FileItemType.folder ? [uid] : [],
    classUids,
    storageUid: GlobalStore.get().storageUid,
  })
}

const findRoot = () => GlobalStore.get().findRootDir(RootDirType.myfile)

const listFolder = async (dirUid: string) =>
  toCloudFileItems(await fetchFileAndDirInfo({ dirUid, storageUid: GlobalStore.get().storageUid }))
