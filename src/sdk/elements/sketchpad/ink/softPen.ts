import type { Point } from '../../../kernel/base/PositionInfo'
import { DOT_LENGTH } from './curves'
import type { InkPiece } from './paintInkChunk'

/** Each piece covers the pointed end that the piece before has left. */
const REPAINTED_POINTS = 12
/** A line narrows over its last points. */
const POINTED_POINTS = 6

const unit = (from: Point, to: Point): Point => {
  const length = Math.hypot(to.x - from.x, to.y - from.y)
  return { x: (to.x - from.x) / length, y: (to.y - from.y) / length }
}

/** Points that lie on one another have no direction, so the later one moves a little. */
function apart(points: readonly Point[]): Point[] {
  const moved: Point[] = []
  for (const { x, y } of points) {
    const previous = moved.at(-1)
    moved.push(previous?.x === x && previous.y === y ? { x, y: y + 0.1 } : { x, y })
  }
  return moved
}

/** A line as a filled outline, which runs to a point where the pen is. */
export function paintSoftLine(context: CanvasRenderingContext2D, { allPoints, from, isEnd, style }: InkPiece) {
  const recent = allPoints.slice(-Math.max(allPoints.length - from, REPAINTED_POINTS))
  const last = recent[recent.length - 1]
  if (recent.length < 3) {
    const isDot = isEnd && recent[0].x === last.x && recent[0].y === last.y
    if (!isDot) return
    context.beginPath()
    context.moveTo(last.x, last.y)
    context.lineTo(last.x + DOT_LENGTH, last.y)
    context.stroke()
    return
  }

  const halfWidth = style.strokeWidth ? style.strokeWidth / 2 : 3
  const points = apart(recent)
  const sides = points.map((point, index) => {
    const pointsLeft = points.length - 1 - index
    const reach = halfWidth * Math.min(1, pointsLeft / POINTED_POINTS)
    if (pointsLeft === 0) return { point, reach, up: point, down: point }
    const ahead = unit(point, points[index + 1])
    const behind = index > 0 ? unit(points[index - 1], point) : { x: 0, y: 0 }
    const [x, y] = [ahead.x + behind.x, ahead.y + behind.y]
    // A line that turns right back has no side of its own there.
    const length = Math.hypot(x, y) || 1
    const offset = { x: (-y / length) * reach, y: (x / length) * reach }
    return {
      point,
      reach,
      up: { x: point.x + offset.x, y: point.y + offset.y },
      down: { x: point.x - offset.x, y: point.y - offset.y },
    }
  })

  context.beginPath()
  for (const { up } of sides) context.lineTo(up.x, up.y)
  for (const { down } of sides.toReversed()) context.lineTo(down.x, down.y)
  context.closePath()
  // Circles round the corners off. They run like the outline, or they would cut holes into it.
  for (const { point, reach } of sides) {
    context.moveTo(point.x + reach, point.y)
    context.arc(point.x, point.y, reach, 0, 2 * Math.PI, true)
  }
  context.fill()
}
