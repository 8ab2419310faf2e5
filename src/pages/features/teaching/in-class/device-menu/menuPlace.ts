import type { Point, Size } from '@pages/classroom'

const entryPx = 32
const panelWidthPx = 136
/** Above the first and below the last entry, with the edge. */
const panelPaddingPx = 5

/** Where a menu stands that opens at the pointer and stays inside the window. */
export function menuPlace(pointer: Point, entries: number, submenuEntries: number, window: Size) {
  const width = panelWidthPx * (submenuEntries > 0 ? 2 : 1)
  const height = entryPx * Math.max(entries, submenuEntries) + 2 * panelPaddingPx
  return {
    left: Math.max(0, Math.min(pointer.x, window.width - width)),
    top: Math.max(0, Math.min(pointer.y, window.height - height)),
  }
}

/** The last entry of a submenu is level with its parent, unless it would stand higher than the menu. */
export const submenuTop = (parentIndex: number, submenuEntries: number) =>
  Math.max(0, (parentIndex + 1 - submenuEntries) * entryPx)
