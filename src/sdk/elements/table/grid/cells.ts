import { uniqueId } from 'lodash-es'
import { SizeToContentForText } from '../../../text-layer/richTextSaveInfoCreator'
import { textCreator } from '../../text/textCreator'
import type { TextRecord } from '../../text/textRecords'
import type { CellKey, TableCell, TableRow } from '../records/tableRecords'

export interface CellPosition {
  rowIndex: number
  colIndex: number
}

export const cellKey = (rowIndex: number, colIndex: number): CellKey => `${rowIndex}-${colIndex}`

export function positionOf(key: CellKey): CellPosition {
  const [rowIndex, colIndex] = key.split('-').map(Number)
  return { rowIndex, colIndex }
}

export function getCell(rows: readonly TableRow[], key: CellKey): TableCell {
  const { rowIndex, colIndex } = positionOf(key)
  return rows[rowIndex].cells[colIndex]
}

export const newCellId = () => uniqueId('cell-')
export const newRowId = () => uniqueId('row-')

export const tableCellTextDefaults = {
  fontSize: 24,
  foreground: 'rgba(0,0,0,1)',
  sizeToContent: SizeToContentForText.Height,
}

export const newCell = (): TableCell => ({
  _type: 'Cell',
  text: textCreator(tableCellTextDefaults),
  hMerged: false,
  vMerged: false,
  rowSpan: 1,
  columnSpan: 1,
  isErasable: false,
  cellId: newCellId(),
})

/** Without its characters. What is typed next looks as the first paragraph did. */
export function clearRichText(text: TextRecord): TextRecord {
  const { richText } = text
  const textLines = richText.textLines.slice(0, 1).map((line) => ({
    ...line,
    defaultRunProperty: line.textRuns[0] ? { ...line.textRuns[0], text: '' } : line.defaultRunProperty,
    textRuns: [],
    lines: [],
  }))
  return { ...text, richText: { ...richText, textLines, text: '' } }
}

const ownFields = ['background', 'remark', 'remarkModelId', '_unknownFields'] as const

/** A new cell that looks as this one, without what was put into it. */
export function copyCellForSplit(cell: TableCell): TableCell {
  const copy = { ...cell, text: clearRichText(cell.text), isErasable: false, cellId: newCellId() }
  for (const field of ownFields) delete copy[field]
  return copy
}

/** Takes everything out of the cell but its fill. */
export function clearCellContent(cell: TableCell) {
  cell.text = clearRichText(cell.text)
  cell.isErasable = false
  dropRemark(cell)
}

export function dropRemark(cell: TableCell) {
  delete cell.remark
  delete cell.remarkModelId
}
