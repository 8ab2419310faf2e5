import type { AccDownloadCommands, AccUploadCommands } from '@shared/channels/transfers'
import type { FileOpenCommands } from '@shared/channels/fileOpen'
import type { PathHelper } from '@shared/exposed'
import type { Logger } from '@shared/logger'
import type { StoreApi } from '@pages/stores'
import type { GlobalStoreState } from '@pages/stores/global'
import type { ConfirmProps, MessageOptions } from '@pages/ui-kit'
import type { DownloadItem } from '../downloads'
import type { CloudFileItem, FileRequests } from '../model'

/** What the work on cloud files reaches in the world outside. */
export interface FileTools {
  store: Pick<StoreApi<GlobalStoreState>, 'get'>
  requests: FileRequests
  accUpload: Pick<AccUploadCommands, 'listRecords' | 'uploadFiles' | 'uploadDir'>
  accDownload: Pick<AccDownloadCommands, 'downloadDir'>
  fileOpen: Pick<FileOpenCommands, 'showOpenDialog'>
  /** This machine's files. */
  paths(): Pick<PathHelper, 'existDir' | 'getFileInfoByFilePath' | 'getDirAllTreeFileInfo'>
  logger: Pick<Logger, 'error'>
  downloader: {
    downloadFile(item: CloudFileItem): Promise<{ msg: string }>
    downloadFiles(items: CloudFileItem[]): Promise<{ msg: string }>
  }
  chooseDownloadDir(items: DownloadItem[]): Promise<string>
  /** Has the students read their list of shared files again. */
  notifyUpdate(asks: boolean): Promise<void>
  ask(question: ConfirmProps): Promise<boolean>
  /** Asks before an action; its failures end there. */
  confirmAction(question: Pick<ConfirmProps, 'title' | 'content'>, action: () => Promise<unknown>): void
  confirmRecall(recall: () => Promise<unknown>): void
  /** Over the files, and over the middle of the window. */
  showFileToast(toast: Pick<MessageOptions, 'msg' | 'type'>): void
  showMessage(message: MessageOptions): void
}
