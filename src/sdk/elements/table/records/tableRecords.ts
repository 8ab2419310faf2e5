import { sumBy, sum } from 'lodash-es'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { RemarkRecord } from '../../remark/remarkRecords'
import type { TextRecord } from '../../text/textRecords'

/** Row and column of a cell, counted from 0, as in "2-3". It names a place: cells behind an inserted line get new keys. */
export type CellKey = `${number}-${number}`

/** A row or a column. */
export type LinePosition = 'row' | 'col'

/** Lines between the cells. Their place in the list is what panels show and set. */
export enum TableLineType {
  None,
  Solid,
  Dotted,
  Dashed,
}

export enum TableSkinKey {
  Gray = 'Gray',
  Blue = 'Blue',
  Red = 'Red',
  Yellow = 'Yellow',
  Dark = 'Dark',
  None = 'None',
}

export interface TableSkin {
  _type: 'Skin'
  headerFill?: SaveRecord
  /** Fills of the rows below the header: of every second row first, then of the others. */
  rowSkins: { _type: 'RowSkinDetail'; fill?: SaveRecord }[]
  strokeThickness: number
  stroke?: SaveRecord
  /** As stored. `lineType` holds while the table is in memory. */
  dash: number[]
  lineType: TableLineType
  tableSkin?: TableSkinKey
  /** Kept for other programs, as the next one: texts have formats of their own. */
  headerForeground?: SaveRecord
  headerFontSize: number
}

/**
 * Cells that are merged keep their places. Each has the rows and columns from itself to the far edge of the merged area
 * as its spans; the one at the top left is the main cell, and the others are covered by it.
 */
export interface TableCell {
  _type: 'Cell'
  text: TextRecord
  /** Covered by a cell to the left. */
  hMerged: boolean
  /** Covered by a cell above. */
  vMerged: boolean
  rowSpan: number
  columnSpan: number
  /** In place of the fill of the row. */
  background?: SaveRecord
  /** The text is hidden until a click while playing. */
  isErasable: boolean
  /** Kept for other programs, as the next one. */
  tableCellBoundsOutlineExtension?: SaveRecord
  tableCellTextMarginExtension?: SaveRecord
  /** The note card of the cell as it was opened or added. What has become of it, its model knows. */
  remark?: RemarkRecord
  /** Names that model, which is made when the card is first needed. */
  remarkModelId?: string
  /** Names the cell and its text editor while the table is in memory, wherever the cell goes. */
  cellId: string
  _unknownFields?: SaveRecord
}

export interface TableRow {
  _type: 'Row'
  height: number
  /** As the user set it. A row that grew with its texts shrinks back to it. */
  originHeight: number
  /** One for each column. */
  cells: TableCell[]
  rowId: string
  _unknownFields?: SaveRecord
}

/** What the cells of a table lie in. */
export interface TableGrid {
  columnWidths: number[]
  rows: TableRow[]
}

export const widthOf = ({ columnWidths }: Pick<TableGrid, 'columnWidths'>) => sum(columnWidths)
export const heightOf = ({ rows }: { rows: readonly Pick<TableRow, 'height'>[] }) => sumBy(rows, 'height')

export const tableDefaults = {
  width: 1024,
  y: 103,
  rowHeight: 62,
  /** Between the text and the edge of its cell, as stored. */
  padding: 24,
} as const

export const minColumnWidth = 58
/** Of rows without a text of their own. */
export const minRowHeight = 58
/** The stroke of tables whose lines are not drawn. */
export const invisibleStroke = 'rgba(255,255,255,0)'
