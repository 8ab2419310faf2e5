import { FileKind } from '@pages/ui-kit'
import { type CloudFileItem, cloudFilesStore, FileItemType, INVALID_FILE_NAME_MESSAGE, isValidFileName } from '../model'
import type { FileTools } from './fileTools'

const newFolder = (): CloudFileItem => ({
  isAdd: true,
  edit: true,
  uid: String(Date.now()),
  name: '新建文件夹',
  type: FileItemType.folder,
  ext: FileKind.folder,
  fileSize: 0,
  parentDirName: '',
  updateTime: 0,
})

/** Why a row can't have that name. */
function findFault(name: string): string | undefined {
  if (cloudFilesStore.get().resources.some((row) => row.name === name)) return '文件名已被占用'
  if (!isValidFileName(name)) return INVALID_FILE_NAME_MESSAGE
}

/** New folders and new names, typed into the table. */
export function createNameEditing({ store, requests, showFileToast }: FileTools) {
  function enableCreateFolder() {
    const { resources } = cloudFilesStore.get()
    if (!resources.some(({ isAdd }) => isAdd)) cloudFilesStore.set({ resources: [newFolder(), ...resources] })
  }

  function setEdited(uid: string, edit: boolean) {
    const { resources } = cloudFilesStore.get()
    cloudFilesStore.set({ resources: resources.map((row) => (row.uid === uid ? { ...row, edit } : row)) })
  }

  function endEditing({ uid, isAdd }: CloudFileItem) {
    if (!isAdd) return setEdited(uid, false)
    cloudFilesStore.set({ resources: cloudFilesStore.get().resources.filter((row) => row.uid !== uid) })
  }

  function createFolder(dirName: string) {
    const { breadcrumbs } = cloudFilesStore.get()
    return requests.createDir({
      parentDirUid: breadcrumbs.at(-1)!.key,
      dirName,
      rootDirUid: breadcrumbs[0].key,
      storageUid: store.get().storageUid,
    })
  }

  const rename = ({ type, uid }: CloudFileItem, name: string) =>
    type === FileItemType.file
      ? requests.renameFile({ fileName: name, fileUid: uid })
      : requests.renameDir({ dirName: name, dirUid: uid })

  async function saveFileOrFolder(item: CloudFileItem, text: string) {
    // Enter has saved the name already when the field is left after it.
    if (!cloudFilesStore.get().resources.some(({ uid, edit }) => uid === item.uid && edit)) return
    endEditing(item)
    const name = text.trim()
    if (!name) return void showFileToast({ msg: '文件名不能为空' })
    if (!item.isAdd && name === item.name) return
    const fault = findFault(name)
    if (fault) return void showFileToast({ msg: fault })

    try {
      await (item.isAdd ? createFolder(name) : rename(item, name))
    } catch {
      return // The client has told the teacher.
    }
    showFileToast({ msg: item.isAdd ? '新建文件夹成功' : '重命名成功', type: 'success' })
    cloudFilesStore.get().refreshResources()
  }

  return { enableCreateFolder, enableRename: ({ uid }: CloudFileItem) => setEdited(uid, true), saveFileOrFolder }
}
