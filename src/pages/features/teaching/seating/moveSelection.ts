/*
 * Shifts a dragged selection without letting its bounding box leave the canvas, and splits the
 * chart into the items that move and those that stay. The box is clamped once, and the one
 * corrected offset then applies to the whole selection rather than being limited item by item.
 */
import type { DeviceItem, DeviceScaleInfo, Point, Size } from '@pages/classroom'
import { updateGroupDevicePosition } from './groupGeometry'
import { getBoundingRect, minus, plus, type Rect } from './seatingLayoutMath'

/** Keeps a box on the canvas. One that is larger than the canvas begins at its corner. */
function clampToCanvas({ x, y }: Point, size: Size, canvas: Rect, { itemScaleX, itemScaleY }: DeviceScaleInfo): Point {
  const { position: origin, width, height } = canvas
  const clamp = (value: number, length: number, scale: number, start: number, end: number) => {
    if (value * scale < start) return start
    // Positions are unscaled while the canvas size is in scaled pixels, hence the division.
    return Math.max(start, Math.min(value, end / scale - length))
  }
  return {
    x: clamp(x, size.width, itemScaleX, origin.x, width),
    y: clamp(y, size.height, itemScaleY, origin.y, height),
  }
}

/** Moves the selection as one block that stays on the canvas. */
export function moveSelection(
  items: DeviceItem[],
  selected: DeviceItem[],
  grabbed: DeviceItem,
  offset: Point,
  canvas: Rect,
  scale: DeviceScaleInfo,
) {
  const block = getBoundingRect(selected)
  const wanted = plus(block.position, offset)
  // With x 20, width 280, offset 5000 and a canvas 1800 wide at scale 1, 5020 is clamped to 1520
  // and the shift becomes 1500.
  const shift = plus(offset, minus(clampToCanvas(wanted, block, canvas, scale), wanted))
  const move = (item: DeviceItem): DeviceItem => {
    const { position } = item.uid === grabbed.uid ? grabbed : item
    return { ...item, position: plus(position, shift) }
  }

  const isSelected = ({ uid }: DeviceItem) => selected.some((item) => item.uid === uid)
  const activeItems: DeviceItem[] = []
  const unActiveItems: DeviceItem[] = []
  for (const item of items) {
    if (isSelected(item)) activeItems.push(item.type === 'group' ? updateGroupDevicePosition(move(item)) : move(item))
    else {
      unActiveItems.push(item)
      // The group keeps its tiles in `unActiveItems`; the moved ones are copies beside it.
      activeItems.push(...(item.children ?? []).filter(isSelected).map(move))
    }
  }
  return { activeItems, unActiveItems }
}
