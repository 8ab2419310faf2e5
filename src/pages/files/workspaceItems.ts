import type { CloudFileItem } from './cloudFile'

/** Something that the teacher has shared with a class. */
export interface ShareRecordItem extends CloudFileItem {
  shareRecordUid: string
}

/** What students have handed in, and the folders that hold it. */
export interface HomeworkItem extends CloudFileItem {
  /** Names of the folders from the storage's root down, a folder's own included. */
  dirPath: string[]
  /** Whose it is. */
  shareStudentUids?: string[]
}
