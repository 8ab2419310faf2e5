export { chooseDownloadDir, chooseDownloadDirAndDates } from './chooseDownloadDir'
export { createFileDownloader } from './createFileDownloader'
export { startFolderDownload } from './startFolderDownload'
export type { DownloadChoice, DownloadItem } from './DownloadChoiceForm'
