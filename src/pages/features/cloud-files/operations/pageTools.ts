/*
 * Binds the `FileTools` interface to the clients, stores, dialogs and messages of the running
 * page. Code such as `createFileUploads` takes this object as its one argument and needn't import
 * them itself.
 */
import { AccDownloadClient, AccUploadClient, FileOpenClient, LoggerClient } from '@pages/channels'
import { askTeacher } from '@pages/features/shared'
import { GlobalStore } from '@pages/stores/global'
import { showMessage } from '@pages/ui-kit'
import { chooseDownloadDir, createFileDownloader } from '../downloads'
import { fileRequests, showFileToast } from '../model'
import { confirmAction, confirmRecall, notifyUpdate } from '../views'
import type { FileTools } from './fileTools'

/** The world outside as this page reaches it. */
export const pageTools: FileTools = {
  store: GlobalStore,
  requests: fileRequests,
  accUpload: AccUploadClient,
  accDownload: AccDownloadClient,
  fileOpen: FileOpenClient,
  // A function, so that `window.pathHelper` is read at each call and not while this module loads.
  paths: () => window.pathHelper,
  logger: LoggerClient,
  downloader: createFileDownloader(),
  chooseDownloadDir,
  notifyUpdate,
  ask: askTeacher,
  confirmAction,
  confirmRecall,
  showFileToast,
  showMessage,
}
