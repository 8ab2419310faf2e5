import type { Point } from '../../../kernel/base/PositionInfo'
import { rotatePoint } from '../../../kernel/utils/rotation'
import { add, subtract, withLength } from '../figures/geometryMath'
import type { GeometryElementModel } from '../GeometryElementModel'
import { type Angle, type Geometry, GeometrySegmentType, samePlace } from '../records/geometryRecords'

/** Both sides of a label's box, px. */
export const MARK_SIZE = 41
const FROM_VERTEX = 27
const FROM_LINE_END = 4

const boxAt = ({ x, y }: Point): Point => ({ x: x - MARK_SIZE / 2, y: y - MARK_SIZE / 2 })

/** The corner of the label's box: outside of a polygon's vertex, below the centre of a whole circle. */
function placeAtAngle({ angle, curPoint, prePoint, nextPoint }: Angle): Point {
  const [before, after] = [subtract(prePoint, curPoint), subtract(nextPoint, curPoint)]
  const inwards = angle === 180 ? rotatePoint(before, 90) : add(withLength(before, 1), withLength(after, 1))
  const { x, y } = boxAt(add(curPoint, withLength(inwards, angle > 180 ? FROM_VERTEX : -FROM_VERTEX)))
  return angle === 360 ? { x, y: y + 1.5 * MARK_SIZE } : { x, y }
}

/** The corner of the label's box: beyond the end of a line. */
function placeAtLineEnd(end: Point, line: Geometry): Point {
  const { points, strokeThickness: width, segmentType, newSegmentType = segmentType } = line
  const otherEnd = points.find((point) => !samePlace(point, end)) ?? end
  const hasDots = [GeometrySegmentType.DotRay, GeometrySegmentType.DotSegment].includes(newSegmentType)
  const distance = (hasDots ? width : FROM_LINE_END) + width / 2 + MARK_SIZE / 2
  return boxAt(add(end, withLength(subtract(end, otherEnd), distance)))
}

/** All labels that the element can have, with the corners of their boxes. */
export function placedMarks({ data, ctrlElement }: GeometryElementModel) {
  const angles = ctrlElement.getGeoAngles()
  const placeOf = (point: Point) => {
    const angle = angles.find(({ curPoint }) => samePlace(curPoint, point))
    if (angle) return placeAtAngle(angle)
    return placeAtLineEnd(
      point,
      data.getIn('geometries').find(({ points }) => points.some((end) => samePlace(end, point)))!,
    )
  }
  return ctrlElement.getGeoMarks().map((mark) => {
    const { x: left, y: top } = placeOf(mark.markPosition)
    return { mark, place: { left, top } }
  })
}
