import {
  type CloudFileItem,
  cloudFilesStore,
  createDir,
  FileItemType,
  INVALID_FILE_NAME_MESSAGE,
  isValidFileName,
  renameDir,
  renameFile,
  showFileToast,
} from '@pages/files'
import { GlobalStore } from '@pages/stores/global'
import { FileKind } from '@pages/ui-kit'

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

/** Adds a row in which the name of the folder is typed. */
export function enableCreateFolder() {
  const { resources } = cloudFilesStore.get()
  if (!resources.some(({ isAdd }) => isAdd)) cloudFilesStore.set({ resources: [newFolder(), ...resources] })
}

/** A name that is still being saved comes first: its end would close the field, and the next one would be lost. */
export function enableRename({ uid }: CloudFileItem) {
  const open = () => changeRow(uid, { edit: true })
  const saved = saving.get(uid)
  if (saved) void saved.then(open)
  else open()
}

function changeRow(uid: string, changes: Partial<CloudFileItem>) {
  const { resources } = cloudFilesStore.get()
  cloudFilesStore.set({ resources: resources.map((row) => (row.uid === uid ? { ...row, ...changes } : row)) })
}

/** Leaves everything as it was. */
export function endEditing({ uid, isAdd }: CloudFileItem) {
  if (!isAdd) return changeRow(uid, { edit: false })
  cloudFilesStore.set({ resources: cloudFilesStore.get().resources.filter((row) => row.uid !== uid) })
}

/** Why the item can't have that name. */
function findFault({ uid }: CloudFileItem, name: string): string | undefined {
  if (!name) return '文件名不能为空'
  if (cloudFilesStore.get().resources.some((row) => row.uid !== uid && row.name === name)) return '文件名已被占用'
  if (!isValidFileName(name)) return INVALID_FILE_NAME_MESSAGE
}

function createFolder(dirName: string) {
  const { breadcrumbs } = cloudFilesStore.get()
  const { storageUid } = GlobalStore.get()
  return createDir({ parentDirUid: breadcrumbs.at(-1)!.key, dirName, rootDirUid: breadcrumbs[0].key, storageUid })
}

const rename = ({ type, uid }: CloudFileItem, name: string) =>
  type === FileItemType.file ? renameFile({ fileName: name, fileUid: uid }) : renameDir({ dirName: name, dirUid: uid })

const saving = new Map<string, Promise<string | undefined>>()

/** Takes the typed name, which makes the new folder or renames the item. Gives what speaks against it. */
export function saveFileOrFolder(item: CloudFileItem, text: string): Promise<string | undefined> {
  // Enter saves the name, and so does leaving the field afterwards.
  const saved = saving.get(item.uid) ?? saveName(item, text.trim()).finally(() => saving.delete(item.uid))
  saving.set(item.uid, saved)
  return saved
}

async function saveName(item: CloudFileItem, name: string): Promise<string | undefined> {
  if (!cloudFilesStore.get().resources.some(({ uid, edit }) => uid === item.uid && edit)) return
  if (!item.isAdd && name === item.name) return void endEditing(item)
  const fault = findFault(item, name)
  if (fault) return fault

  try {
    await (item.isAdd ? createFolder(name) : rename(item, name))
  } catch {
    return item.isAdd ? '新建文件夹失败，请重试' : '重命名失败，请重试'
  }
  endEditing(item)
  // Until the list has been read again.
  changeRow(item.uid, { name })
  showFileToast({ msg: item.isAdd ? '新建文件夹成功' : '重命名成功', type: 'success' })
  cloudFilesStore.get().refreshResources()
}
