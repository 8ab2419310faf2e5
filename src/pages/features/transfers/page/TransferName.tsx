/*
 * Labels a transfer with its name and the icon of a folder or of the file's extension.
 */
import { FileItemType, getExt, type TransferRow } from '@pages/files'
import { FileKind, FileNameLabel } from '@pages/ui-kit'

export const TransferName = ({ row: { fileName, itemType } }: { row: TransferRow }) => (
  <FileNameLabel name={fileName} extIcon={itemType === FileItemType.folder ? FileKind.folder : getExt(fileName)} />
)
