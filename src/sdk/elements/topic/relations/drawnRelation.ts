import type { Point, Rect } from '../../../model/PositionInfo'
import { centerOf } from '../../../kernel/utils/rectangles'
import { buildPoint } from '../create/topicCreator'
import { polyline } from '../lines/paths'
import type { RelationNode } from '../records/topicRecords'
import { pathRectIntersection } from './relationGeometry'

/** Where a line leaves the box on its way to the control point. */
export function snapToBox(box: Rect, control: Point): Point {
  return pathRectIntersection(polyline(centerOf(box), control), box)
}

/** The line with its ends on the edges of the nodes that it joins, wherever these are now. */
export function drawnRelation(
  relation: RelationNode,
  boxOf: (relationalId?: string) => Rect | undefined,
): RelationNode {
  const { relationals, relationBranch } = relation
  const [start, control1, control2, end] = relationBranch.points
  const snap = (relationalId: string | undefined, control: Point, stored: Point) => {
    const box = boxOf(relationalId)
    const { x, y } = box ? snapToBox(box, control) : stored
    return buildPoint(x, y)
  }
  const points = [snap(relationals[0], control1, start), control1, control2, snap(relationals[1], control2, end)]
  return { ...relation, relationBranch: { ...relationBranch, points } }
}
