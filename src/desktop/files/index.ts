export { deleteDir, deleteDirAsync } from './deleteDir'
export { FileOpenService } from './FileOpenService'
export { fitFileName, freePath } from './freePath'
export { type FolderEntry, readFolder } from './readFolder'
