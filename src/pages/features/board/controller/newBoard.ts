/*
 * Builds the starting settings of a blackboard or an annotation, with a fixed id for each of the
 * two kinds.
 */
import { nanoid } from 'nanoid'
import { type BoardConfig, BoardMode, BoardPenColor, BoardPenWeight, type BoardType } from '@pages/classroom'

export const getId = (type: string) => (type === 'blackboard' ? '1' : '2')

export const newCanvasId = () => `canvas_${nanoid(12)}`

/** A board that is opened for the first time. */
export function newBoard(type: BoardType, isLinux: boolean): BoardConfig {
  const isBlackboard = type === 'blackboard'
  const board: BoardConfig = {
    id: getId(type),
    boardType: type,
    penColor: isBlackboard ? BoardPenColor.WHITE : BoardPenColor.RED,
    penWeight: BoardPenWeight.MIN,
    mode: BoardMode.PEN,
    topmost: false,
    ocr: false,
    pager: { page: 1, total: 1 },
  }
  // Elsewhere than on Linux an annotation gets no background at all.
  if (isBlackboard) board.background = '#191E22'
  else if (isLinux) board.background = 'rgba(0,0,0,0.01)'
  // Here canvas ids exist on Linux only, one for the single page.
  if (isLinux) board.canvasIds = [newCanvasId()]
  return board
}
