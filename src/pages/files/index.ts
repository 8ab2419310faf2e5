export { getMyFileRootBreadcrumb, goToFolder, useBreadcrumbs } from './breadcrumbs'
export { classWorkspaceStore } from './classWorkspaceStore'
export { clearFileState } from './clearFileState'
export {
  isShared,
  splitByType,
  toCloudFileItems,
  type CloudDirInfo,
  type CloudFileInfo,
  type CloudFileItem,
  type CloudFileRecord,
} from './cloudFile'
export { cloudFilesStore, type Breadcrumb, type FileNotice, type MyFilesTab } from './cloudFilesStore'
export { getFileKindLabel, getTypeFilters } from './fileKindLabel'
export { coursewareOf } from './coursewareOf'
export { coursewareSaved } from './coursewareSaved'
export {
  compareFileName,
  getExt,
  INVALID_FILE_NAME_MESSAGE,
  isValidFileName,
  joinFileName,
  splitFileName,
} from './fileNames'
export type { FilePreviewFileData, FilePreviewPictures, FilePreviewState, FilePreviewVxData } from './filePreviewState'
export * from './fileRequests'
export {
  CloudFileType,
  FileItemType,
  maxFileNameLength,
  maxUploadItemSize,
  RootDirType,
  ShareKind,
  TransferTab,
  TransferType,
} from './fileTypes'
export { formatFileSize } from './formatFileSize'
export { parseExtraState } from './parseExtraState'
export { refreshStudentSharedFiles } from './refreshStudentSharedFiles'
export { selectionLabel } from './selectionLabel'
export { ShareScope, shareScopeOptions, type ShareScopeOption } from './shareScopes'
export { showFileToast } from './showFileToast'
export { transferRecordsStore, type CloudTransferRecord, type TransferRow } from './transferRecordsStore'
export { uploadSuccessEvents, useUploadSuccess } from './uploadSuccess'
export type { HomeworkItem, ShareRecordItem } from './workspaceItems'
