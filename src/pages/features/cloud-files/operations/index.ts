export type { UploadOptions } from './uploads/createFileUploads'
export { useFilePreview } from './useFilePreview'
export { fileUploadSelection, useMyFileActions } from './useMyFileActions'
