export enum FileItemType {
  file = 1,
  folder = 2,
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

/** Bytes. Larger courseware can't be chosen. */
export const vxFileSizeLimit = 1024 ** 3
