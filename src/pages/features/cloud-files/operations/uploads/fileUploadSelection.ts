import { FileOpenClient } from '@pages/channels'
import { showMessage } from '@pages/ui-kit'
import type { FileTree } from '@shared/exposed'
import { uuid } from '@shared/registry'
import { checkUpload, refuseLargeItems, type UploadItem } from './checkUpload'
import { splitFolders } from './localFiles'
import { targetOf, uploadFiles, uploadFolder, type UploadOptions } from './startUploads'
import { tellLeftOut } from './tellLeftOut'
import { describeUploadFailure, UploadRefusal } from './UploadRefusal'

/** In one selection that holds folders. */
const maxUploadCount = 1024

/** Folders without files are left out. Fails when the files are too many. */
function readFolders(paths: string[], fileCount: number): FileTree[] {
  let room = maxUploadCount - fileCount
  const folders: FileTree[] = []
  for (const path of paths) {
    const folder = window.pathHelper.getDirAllTreeFileInfo(path, room)
    if (!folder.totalCount) continue
    room -= folder.totalCount
    folders.push(folder)
  }
  return folders
}

async function uploadPaths(folderPaths: string[], filePaths: string[], options: UploadOptions) {
  const files = window.pathHelper.getFileInfoByFilePath(filePaths)
  const folders = readFolders(folderPaths, files.length)
  const items: UploadItem[] = [
    ...files.map((file) => ({ ...file, size: file.fileSize })),
    ...folders.map((folder) => ({ ...folder, size: folder.totalFileSize ?? 0 })),
  ]
  if (items.length === 0) throw new UploadRefusal('没有可以上传的内容')

  // The teacher may open another folder while the cloud is asked.
  const parentDirUid = targetOf(options)
  refuseLargeItems(items)
  const target = { ...options, parentDirUid, replaced: await checkUpload(items, parentDirUid) }
  await uploadFiles(files, target)
  for (const folder of folders) await uploadFolder(folder, target)
  tellLeftOut(folders)
}

async function upload(folderPaths: string[], filePaths: string[], options: UploadOptions = {}) {
  try {
    await uploadPaths(folderPaths, filePaths, options)
  } catch (error) {
    showMessage({ msg: describeUploadFailure(error, maxUploadCount), type: 'error' })
  }
}

const dialogId = uuid()
const closeDialogs = () => FileOpenClient.closeOpenDialog(dialogId)

/** The teacher may turn to another tab meanwhile. Once the window is gone, nobody would upload the choice. */
function choose(title: string, kind: 'openFile' | 'openDirectory') {
  window.addEventListener('pagehide', closeDialogs)
  return FileOpenClient.showOpenDialog({ title, properties: [kind, 'multiSelections'], buttonLabel: '选择', dialogId })
}

/** Uploads of what the teacher chooses in a dialog of the system or drops on the page. */
export const fileUploadSelection = {
  async selectUploadFiles(options?: UploadOptions) {
    const paths = await choose('选择文件', 'openFile')
    if (paths.length) await upload([], paths, options)
  },

  async selectUploadDir(options?: UploadOptions) {
    const paths = await choose('选择文件夹', 'openDirectory')
    if (paths.length) await upload(paths, [], options)
  },

  async dragUploadFiles(dropped: File[], options?: UploadOptions) {
    const [folders, files] = splitFolders(dropped)
    await upload(folders, files, options)
  },
}
