import type { Point, Rect } from '../../kernel/base/PositionInfo'
import type { AnimationDirection } from '../../kernel/constants/animationEnums'

const BANDS = 9

/** For `clip-path`. Two polygons turn into each other corner by corner, so they need equally many. */
const polygon = (corners: readonly Point[]) => `polygon(${corners.map(({ x, y }) => `${x}px ${y}px`).join(', ')})`

const cornersOf = ({ x, y, width, height }: Rect): Point[] => [
  { x, y },
  { x: x + width, y },
  { x: x + width, y: y + height },
  { x, y: y + height },
]

export const wholeBox = (box: Rect) => polygon(cornersOf(box))

/** The box pressed flat against one of its edges, or into a corner: 1 means right or bottom, -1 left or top. */
export function flatBox(box: Rect, side: Point): string {
  const { x, y, width, height } = box
  const flat = (value: number, start: number, length: number, toward: number) =>
    toward === 0 ? value : toward > 0 ? start + length : start
  return polygon(
    cornersOf(box).map((corner) => ({
      x: flat(corner.x, x, width, side.x),
      y: flat(corner.y, y, height, side.y),
    })),
  )
}

/** Bands side by side, all shut or all open. They open downwards, or to the right when they are columns. */
export function blinds(box: Rect, direction: `${AnimationDirection}` | undefined, isOpen: boolean): string {
  const isColumns = direction === 'Vertical'
  const [across, along] = isColumns ? [box.height, box.width] : [box.width, box.height]
  const band = along / BANDS
  // Drawn as rows, from the left edge to the right one and back for every band.
  const rows = Array.from({ length: BANDS }, (_, index): Point[] => {
    const top = index * band
    const bottom = isOpen ? top + band : top
    return [
      { x: across, y: top },
      { x: 0, y: top },
      { x: 0, y: bottom },
      { x: across, y: bottom },
    ]
  })
  return polygon(
    rows.flat().map(({ x, y }) => (isColumns ? { x: box.x + y, y: box.y + x } : { x: box.x + x, y: box.y + y })),
  )
}
