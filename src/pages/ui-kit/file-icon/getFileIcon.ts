import { getFileKind } from './FileKind'
import { fileKindIcons } from './fileKindIcons'

/** The address of the picture for files with that extension. */
export function getFileIcon(ext?: string): string {
  return fileKindIcons[getFileKind(ext)]
}
