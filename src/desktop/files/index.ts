export { deleteDir, deleteDirAsync } from './deleteDir'
export { FileOpenService } from './FileOpenService'
