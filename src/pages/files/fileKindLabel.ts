import { decodeFileName, FileKind } from '@pages/ui-kit'

/** The kind of a file as tables show it. */
export function getFileKindLabel(ext?: string): string {
  if (ext === FileKind.vxCloud) return 'Dravo云文件'
  if (ext === FileKind.folder) return '文件夹'
  return `${decodeFileName(ext ?? '')}文件`
}

/** The kinds to choose from in the head of a table, in the order in which its rows show them. */
export const getTypeFilters = (rows: readonly { ext?: string }[]) =>
  [...new Set(rows.map(({ ext }) => getFileKindLabel(ext)))].map((label) => ({ text: label, value: label }))
