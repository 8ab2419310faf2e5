/*
 * Lets a line be read and moved by its two ends, although it is stored as a box with adjusts and a
 * rotation. getEnds goes from box to slide, and setEnds goes back by building a new box around the
 * ends. The adjusts record which corners the line joins, as the box alone cannot tell its
 * direction.
 */
import { HIT_MARGIN } from '../../../editing/element/elementOutline'
import type { LineElement, LineEnds } from '../../../editing/widgets/LineElement'
import { rotatePoint } from '../../../kernel/utils/rotation'
import type { Rect } from '../../../kernel/base/PositionInfo'
import { pointsToClosedPath } from '../geometry/outlinePaths'
import { adjustOf } from '../records/ShapeRecord'
import type { ShapeData } from './ShapeData'
import { ShapeController } from './ShapeController'

/** Boxes of lines that lie flat have a second side too. */
const MIN_LINE_SIZE = 0.01

/** A straight line has two ends in place of an outline. */
export class LineShapeController<Data extends ShapeData = ShapeData>
  extends ShapeController<Data>
  implements LineElement
{
  getEnds(): LineEnds {
    const { x, y, width, height, rotation } = this.getPositionInfo()
    const [x1, y1, x2, y2] = this.getLinePoints()
    const center = { x: x + width / 2, y: y + height / 2 }
    return [
      rotatePoint({ x: x + x1, y: y + y1 }, rotation, center),
      rotatePoint({ x: x + x2, y: y + y2 }, rotation, center),
    ]
  }

  /** The line is no longer turned then: its ends alone give its direction. */
  setEnds([start, end]: LineEnds) {
    // Marks the corner where the start lies: from (130, 20) to (30, 80) the start is 1, 0 and the
    // end 0, 1.
    const [startX, startY] = [start.x > end.x ? 1 : 0, start.y > end.y ? 1 : 0]
    const adjusts = [adjustOf('0', startX, startY), adjustOf('1', 1 - startX, 1 - startY)]
    this.data.merge({
      x: Math.min(start.x, end.x),
      y: Math.min(start.y, end.y),
      width: Math.max(Math.abs(end.x - start.x), MIN_LINE_SIZE),
      height: Math.max(Math.abs(end.y - start.y), MIN_LINE_SIZE),
      rotation: 0,
      geometry: { ...this.data.getIn('geometry'), adjusts },
    })
  }

  getPath(): string {
    return this.data.get('path')
  }

  getSelfPath({ x = 0, y = 0 }: Partial<Rect>): string {
    const [x1, y1, x2, y2] = this.getLinePoints()
    // The fallback of 1 avoids dividing by zero when both ends coincide.
    const length = Math.hypot(x2 - x1, y2 - y1) || 1
    const reach = Math.max(HIT_MARGIN, (this.getStrokeWidth() ?? 0) / 2)
    // A step of length reach at right angles to the line. For a flat line with a reach of 5 it is
    // 0, 5, so the area spans 5 on either side.
    const [dx, dy] = [(-(y2 - y1) / length) * reach, ((x2 - x1) / length) * reach]
    return pointsToClosedPath(
      [x + x1 + dx, y + y1 + dy],
      [x + x2 + dx, y + y2 + dy],
      [x + x2 - dx, y + y2 - dy],
      [x + x1 - dx, y + y1 - dy],
    )
  }
}
