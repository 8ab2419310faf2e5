import { emptyHanziInfo, type HanziInfo } from '../records/HanziInfo'

/** Where the caret stands: before (0) or after (1) the character of a cell. In an empty cell it stands at 0. */
export type HanziCursor = readonly [cell: number, side: 0 | 1]

/** The cells of a card while somebody writes in them. */
export interface Writing {
  cells: readonly HanziInfo[]
  cursor: HanziCursor
}

const MAX_CELLS = 7

/** As close as possible to after the character. */
const endOf = (cells: readonly HanziInfo[], cell: number): HanziCursor => [cell, cells[cell].hanzi ? 1 : 0]

export function cursorToLeft({ cells, cursor }: Writing): HanziCursor {
  const [cell, side] = cursor
  if (side === 1) return [cell, 0]
  return cell === 0 ? cursor : endOf(cells, cell - 1)
}

export function cursorToRight({ cells, cursor }: Writing): HanziCursor {
  const [cell, side] = cursor
  if (side === 0 && cells[cell].hanzi) return [cell, 1]
  return cell === cells.length - 1 ? cursor : [cell + 1, 0]
}

/** Empty cells at the caret are filled before new ones are made. */
function emptyCellsAt({ cells, cursor: [cell, side] }: Writing): number {
  const rest = cells.slice(cell + side)
  const next = rest.findIndex(({ hanzi }) => hanzi)
  return next < 0 ? rest.length : next
}

export const hasRoomForCell = ({ cells }: Writing) => cells.length < MAX_CELLS

/** How many characters can be inserted at the caret. */
export const roomFor = (writing: Writing) => MAX_CELLS - writing.cells.length + emptyCellsAt(writing)

/** The caret ends up after the last of the characters. */
export function insertHanzi(writing: Writing, characters: HanziInfo[]): Writing {
  const { cells, cursor } = writing
  const index = cursor[0] + cursor[1]
  const replaced = Math.min(emptyCellsAt(writing), characters.length)
  return { cells: cells.toSpliced(index, replaced, ...characters), cursor: [index + characters.length - 1, 1] }
}

/** The caret goes into the new cell, or stays in the empty one that is behind it now. */
export function handleSpace({ cells, cursor: [cell, side] }: Writing): Writing {
  const isBeforeCharacter = side === 0 && cells[cell].hanzi
  return {
    cells: cells.toSpliced(cell + side, 0, emptyHanziInfo),
    cursor: [isBeforeCharacter ? cell : cell + 1, 0],
  }
}

/** A character leaves its cell behind, which goes with the next deletion. The first cell always stays. */
export function handleBackspace(writing: Writing): Writing {
  const { cells, cursor } = writing
  const [cell, side] = cursor
  if (side === 1) return { cells: cells.with(cell, emptyHanziInfo), cursor: [cell, 0] }
  if (cell === 0) return writing
  if (!cells[cell].hanzi) return { cells: cells.toSpliced(cell, 1), cursor: endOf(cells, cell - 1) }
  const isPreviousEmpty = !cells[cell - 1].hanzi
  return {
    cells: isPreviousEmpty ? cells.toSpliced(cell - 1, 1) : cells.with(cell - 1, emptyHanziInfo),
    cursor: [cell - 1, 0],
  }
}

/** Wherever the caret stands beside the character. */
export const deleteCurrHanziItem = ({ cells, cursor: [cell] }: Writing) => handleBackspace({ cells, cursor: [cell, 1] })
