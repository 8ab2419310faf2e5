import type { FileKind } from '@pages/ui-kit'
import type { CloudFileItem } from './cloudFile'

export interface FilePreviewFileData {
  fileName: string
  /** The page that shows a document, else the file itself. */
  url: string
  /** null: a file of this machine. */
  source: CloudFileItem | null
}

export interface FilePreviewVxData {
  vxFileName: string
  vxFileUid: string
  /** A page to show instead of the player. */
  vxPreviewUrl?: string
  version?: string
}

/** Pictures to look at together. */
export interface FilePreviewPictures {
  pictures: { name: string; url: string }[]
}

/** What the file preview window shows. */
export type FilePreviewState =
  | { type: `${FileKind.vxCloud}`; data: FilePreviewVxData }
  | { type: `${Exclude<FileKind, FileKind.vxCloud>}`; data: FilePreviewFileData }
  | { type: 'pictures'; data: FilePreviewPictures }
