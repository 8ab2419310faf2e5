import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { richTextSaveInfoCreator } from '../../../text-layer/richTextSaveInfoCreator'
import { newCell, tableCellTextDefaults } from '../grid/cells'

/** The record of a table with these texts, row by row. Its cells are 100 x 62. */
export function tableOf(texts: string[][]): SaveRecord {
  const rows = texts.map((row) => ({
    _type: 'Row',
    height: 62,
    cells: row.map((text) => {
      const cell = newCell()
      cell.text.richText = richTextSaveInfoCreator({ ...tableCellTextDefaults, text })
      return cell
    }),
  }))
  const columnWidths = texts[0].map(() => 100)
  return { _type: 'Table', width: 100 * columnWidths.length, height: 62 * rows.length, columnWidths, rows }
}
