import type { NodeBox } from '../lines/paths'
import type { RelationNode } from '../records/topicRecords'
import { bezierMaxX, bezierMaxY, bezierMidpoint, bezierMinX, bezierMinY } from './relationGeometry'

/** The label stands on the middle of the line. */
export function relationLabelBox({ nodeSaveInfo, relationBranch }: RelationNode): NodeBox {
  const { contentWidth, contentHeight } = nodeSaveInfo
  const { x, y } = bezierMidpoint(relationBranch.points)
  return { left: x - contentWidth / 2, top: y - contentHeight / 2, contentWidth, contentHeight }
}

/** Without the label. */
export function relationLineBox({ relationBranch: { points } }: RelationNode): NodeBox {
  const left = bezierMinX(points).x
  const top = bezierMinY(points).y
  return { left, top, contentWidth: bezierMaxX(points).x - left, contentHeight: bezierMaxY(points).y - top }
}
