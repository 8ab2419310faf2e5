export { chooseDownloadDir, chooseDownloadDirAndDates } from './chooseDownloadDir'
export { createFileDownloader } from './createFileDownloader'
export type { DownloadChoice, DownloadItem } from './DownloadChoiceForm'
