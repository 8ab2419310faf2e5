import type { Rect } from '../../../model/PositionInfo'
import { pointsToClosedPath } from '../geometry/outlinePaths'
import type { ShapeData } from './ShapeData'
import { ShapeController } from './ShapeController'

/** How far beside a thin line, in slide units, the pointer still hits it. */
const HIT_MARGIN = 5

/** A straight line has two ends in place of an outline. */
export class LineShapeController<Data extends ShapeData = ShapeData> extends ShapeController<Data> {
  getPath(): string {
    return this.data.get('path')
  }

  getSelfPath({ x = 0, y = 0 }: Partial<Rect>): string {
    const [x1, y1, x2, y2] = this.getLinePoints()
    const length = Math.hypot(x2 - x1, y2 - y1) || 1
    const reach = Math.max(HIT_MARGIN, (this.getStrokeWidth() ?? 0) / 2)
    const [dx, dy] = [(-(y2 - y1) / length) * reach, ((x2 - x1) / length) * reach]
    return pointsToClosedPath(
      [x + x1 + dx, y + y1 + dy],
      [x + x2 + dx, y + y2 + dy],
      [x + x2 - dx, y + y2 - dy],
      [x + x1 - dx, y + y1 - dy],
    )
  }
}
