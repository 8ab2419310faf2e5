import { getPointDistance } from '../../../kernel/base/paperGeometry'
import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import { colorBrushCreator } from '../../../model/brushes'
import { ELineType } from '../../../save-info/values/enums'
import { figureAngles } from '../figures/figures'
import { getTurnCross, subtract } from '../figures/geometryMath'
import { boxAround } from '../figures/reshape'
import {
  type Geometry,
  type GeometryRecords,
  GeometrySegmentType,
  GeometryType,
  storedPoint,
} from '../records/geometryRecords'

/** The element for points that were set on the slide. With too few of them there is none. */
export function newFigure(drawn: GeometryType, points: readonly Point[]): (Rect & GeometryRecords) | undefined {
  if (points.length < 2) return undefined
  const type = drawn === GeometryType.Polygon && points.length === 2 ? GeometryType.Line : drawn
  const isCircle = type === GeometryType.Ellipse
  const box = isCircle ? boxAroundCircle(points) : boxAround(points)
  const ordered = type === GeometryType.Polygon ? sortCounterClockwise(points) : points
  const figure: Geometry = {
    _type: 'Geometry',
    type,
    points: ordered.map((point) => storedPoint(subtract(point, box))),
    stroke: colorBrushCreator('rgba(0,0,0,1)'),
    strokeThickness: 2,
    lineType: ELineType.Normal,
    segmentType: GeometrySegmentType.Line,
    angleOfEllipse: isCircle ? 360 : 0,
  }
  // That a circle is whole is plain to see.
  const angles = isCircle ? [] : figureAngles(figure)
  return { ...box, geometries: [figure], angles, marks: [], paints: [] }
}

function boxAroundCircle([center, onCircle]: readonly Point[]): Rect {
  const radius = getPointDistance(center, onCircle)
  return { x: center.x - radius, y: center.y - radius, width: 2 * radius, height: 2 * radius }
}

/** As seen on the screen. The turn at the topmost vertex tells which way the vertices run. */
function sortCounterClockwise(points: readonly Point[]): readonly Point[] {
  const top = points.reduce((best, { x, y }, index) => {
    const highest = points[best]
    return y < highest.y || (y === highest.y && x >= highest.x) ? index : best
  }, 0)
  const turn = getTurnCross(points.at(top - 1)!, points[top], points[(top + 1) % points.length])
  return turn > 0 ? points : points.toReversed()
}
