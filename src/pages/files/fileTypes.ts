export enum FileItemType {
  file = 1,
  folder = 2,
}

/** `fileType` of a cloud file; other values say nothing to this app. */
export enum CloudFileType {
  vxCloud = 5,
}

/** How a file came to the student devices. */
export enum ShareKind {
  cloud = 'cloud',
  distribution = 'distribution',
}

/** Root folders of the cloud storage. Transfers use the same words as their groups. */
export enum RootDirType {
  myfile = 'my-document',
  work = 'homework',
  Staging = 'temp-homework',
  classes = 'classes',
  fileDistribution = 'fileDistribution',
  exams = 'exams',
}

export enum TransferType {
  download = 1,
  upload = 2,
}

/** Tabs of the transfer page. */
export enum TransferTab {
  upload = 'upload',
  download = 'download',
  finishRecord = 'finishRecord',
}

/** Bytes of one file or folder that is uploaded, or of courseware that is shared. */
export const maxUploadItemSize = 1024 ** 3

export const maxFileNameLength = 255
