import type { NodeBox } from '../lines/paths'
import type { TopicNode } from '../records/topicRecords'
import { bezierMaxX, bezierMaxY, bezierMidpoint, bezierMinX, bezierMinY, type RelationCurve } from './relationGeometry'

/** A relation line as it is drawn. */
export interface DrawnRelation {
  /** The label. */
  nodeSaveInfo: TopicNode
  /** Of the start and the end, if it has one. */
  relationals: string[]
  curve: RelationCurve
}

/** The label stands on the middle of the line. */
export function relationLabelBox({ nodeSaveInfo, curve }: Omit<DrawnRelation, 'relationals'>): NodeBox {
  const { contentWidth, contentHeight } = nodeSaveInfo
  const { x, y } = bezierMidpoint(curve)
  return { left: x - contentWidth / 2, top: y - contentHeight / 2, contentWidth, contentHeight }
}

/** Without the label. */
export function relationLineBox({ curve }: Pick<DrawnRelation, 'curve'>): NodeBox {
  const left = bezierMinX(curve).x
  const top = bezierMinY(curve).y
  return { left, top, contentWidth: bezierMaxX(curve).x - left, contentHeight: bezierMaxY(curve).y - top }
}
