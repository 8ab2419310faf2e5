import { cloudFilesStore } from './cloudFilesStore'
import { transferRecordsStore } from './transferRecordsStore'

/** Forgets what the pages of files know of a teacher who signs out. */
export function clearFileState() {
  cloudFilesStore.get().clearNotices()
  transferRecordsStore.get().clearSta()
}
