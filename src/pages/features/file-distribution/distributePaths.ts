import { AccUploadClient } from '@pages/channels'
import {
  checkFiles,
  describeUploadFailure,
  flattenDirFiles,
  tellLeftOut,
  UploadRefusal,
} from '@pages/features/cloud-files'
import { RootDirType } from '@pages/files'
import { showMessage } from '@pages/ui-kit'
import type { FileInfo, FileTree } from '@shared/exposed'
import { normalizeFileName } from '@shared/fileNames'
import { uuid } from '@shared/registry'
import { distributedFolders, distributionStore } from './distributionStore'

/** In one pick or drop, those in folders included. */
const maxFiles = 2056

/** They stay in the classroom. */
const group = { groupId: RootDirType.fileDistribution, noCloud: true }

interface PickedFolder {
  path: string
  tree: FileTree
  files: FileInfo[]
}

/** Files without content, and folders without others, stay away. Fails when the files are too many. */
function readFolders(paths: string[], fileCount: number): PickedFolder[] {
  let room = maxFiles - fileCount
  return paths.flatMap((path) => {
    const tree = window.pathHelper.getDirAllTreeFileInfo(path, room)
    const files = flattenDirFiles(tree).filter(({ fileSize }) => fileSize > 0)
    room -= files.length
    return files.length ? { path, tree, files } : []
  })
}

const toUpload = ({ fileName, filePath, fileSize }: FileInfo) => ({
  transferUid: uuid(),
  filePath,
  totalSize: fileSize,
  name: fileName,
  parentUid: '',
  storageUid: '',
})

async function upload(folderPaths: string[], filePaths: string[]) {
  const files = window.pathHelper.getFileInfoByFilePath(filePaths)
  if (files.length > maxFiles) throw new Error('maxCount error')
  const folders = readFolders(folderPaths, files.length)
  checkFiles([...files, ...folders.flatMap((folder) => folder.files)])
  if (files.length + folders.length === 0) throw new UploadRefusal('没有可以上传的内容')

  const namesInUse = distributionStore.get().resources.map(({ name }) => name)
  const freeName = (name: string) => normalizeFileName(namesInUse, name)
  if (files.length) {
    const renamed = files.map((file) => ({ ...toUpload(file), name: freeName(file.fileName) }))
    await AccUploadClient.uploadFiles({ ...group, taskUid: uuid(), files: renamed })
  }
  for (const folder of folders) {
    const taskUid = uuid()
    const dirName = window.pathHelper.baseName(folder.path)
    distributedFolders.set(taskUid, { path: folder.path, name: freeName(dirName) })
    await AccUploadClient.uploadDir({ ...group, taskUid, totalSize: 0, dirName, files: folder.files.map(toUpload) })
  }
  tellLeftOut(folders.map(({ tree }) => tree))
}

/** Hands files and folders of this machine to the storage driver, from which the students fetch them. */
export async function distributePaths(folderPaths: string[], filePaths: string[]) {
  try {
    await upload(folderPaths, filePaths)
  } catch (error) {
    showMessage({ msg: describeUploadFailure(error, maxFiles) })
  }
}
