import type { Point, Rect, Size } from '../../../kernel/base/PositionInfo'

export const BUTTON_SIZE = 55
export const SPLIT_LINE_WIDTH = 13
const DISTANCE = 12
const PICKER_HEIGHT = 110

/** Below the box and inside the stage, in pixels from the stage's corner. Without room there it stands above. */
export function placeToolbar(box: Rect, barWidth: number, stage: Size): Point {
  let x = Math.max(0, box.x + box.width / 2 - barWidth / 2)
  if (x + barWidth > stage.width) x = stage.width - barWidth
  let y = box.y + box.height + DISTANCE
  if (y + BUTTON_SIZE > stage.height) y = box.y - BUTTON_SIZE - DISTANCE
  return { x, y: Math.max(0, y) }
}

/** From the toolbar's top edge. */
export function placePicker(toolbarTop: number, toolbarHeight: number, stageHeight: number): number {
  const below = toolbarHeight + DISTANCE
  return PICKER_HEIGHT + below + toolbarTop > stageHeight ? -(PICKER_HEIGHT + DISTANCE) : below
}
