import { getCell, positionOf } from './grid/cells'
import { filterPlainKeys, findMergeArea, getPlainCellKeys, isMergeMain } from './grid/merges'
import type { CellKey, TableLineType, TableRow, TableSkin, TableSkinKey } from './records/tableRecords'
import { cellFill, toRgba } from './records/tableSkins'

/** What panels show of a table beside the formats of its texts. */
export interface TableStatus {
  canMerge: boolean
  canSplit: boolean
  isChooseCell: boolean
  /** Null where the cells differ. */
  fill?: string | null
  stroke: string
  strokeWidth: number
  borderStyle: TableLineType
  skinKey?: TableSkinKey
}

interface TableLook {
  rows: TableRow[]
  skin: TableSkin
  activeCells: CellKey[]
}

/** Of the chosen cells, or of all when none is chosen. */
export function tableStatus({ rows, skin, activeCells }: TableLook): TableStatus {
  const chosen = filterPlainKeys(rows, activeCells)
  const fills = (chosen.length > 0 ? chosen : getPlainCellKeys(rows)).map((key) =>
    cellFill(skin, getCell(rows, key), positionOf(key).rowIndex),
  )
  return {
    canMerge: findMergeArea(rows, chosen) !== undefined,
    canSplit: canSplit(rows, chosen),
    isChooseCell: chosen.length > 0,
    fill: fills.reduce<string | null | undefined>(mixedValue, undefined),
    stroke: toRgba(skin.stroke),
    strokeWidth: skin.strokeThickness,
    borderStyle: skin.lineType,
    skinKey: skin.tableSkin,
  }
}

export const canSplit = (rows: readonly TableRow[], keys: readonly CellKey[]) =>
  keys.some((key) => isMergeMain(getCell(rows, key)))

/** The value that all have in common, or null. Start with undefined. */
function mixedValue<Value>(common: Value | null | undefined, value: Value): Value | null {
  return common === undefined || common === value ? value : null
}
