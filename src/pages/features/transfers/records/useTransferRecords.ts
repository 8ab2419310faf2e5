import { syncDownloads } from '../sync/syncDownloads'
import { syncUploads } from '../sync/syncUploads'
import { downloadDirection, uploadDirection } from './directions'
import { createRecordActions } from './recordActions'

const uploads = { ...createRecordActions(uploadDirection), syncToCloud: syncUploads }
const downloads = { ...createRecordActions(downloadDirection), syncToCloud: syncDownloads }

/** The teacher's uploads: their own files and those for a class. */
export const useUploadRecords = () => uploads
export const useDownloadRecords = () => downloads
