import { partition } from 'lodash-es'

/** The shell gives chosen and dropped files their path. */
export const pathOf = (file: File) => (file as File & { path: string }).path

/** Folders lie among dropped files. */
export function splitFolders(dropped: File[]): [folderPaths: string[], filePaths: string[]] {
  return partition(dropped.map(pathOf), (path) => window.pathHelper.existDir([path]))
}
