import { getPointDistance } from '../../../../kernel/base/paperGeometry'
import type { Point } from '../../../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../../../kernel/di/serviceAccessor'
import { drawnCurve } from '../../relations/drawnCurve'
import type { DrawnRelation } from '../../relations/relationBoxes'
import { bezierMidpoint, type RelationCurve } from '../../relations/relationGeometry'
import type { TopicController } from '../../TopicController'

/** What can be dragged of a relation line: its four points by their index, or its label. */
export type RelationDragType = 0 | 1 | 2 | 3 | 'label'

/** A press on the label that moves less only selects it. */
const LABEL_CLICK_RANGE = 20

/** Follows the pointer until it lets go; only then the line is stored. */
export function dragRelation(
  topic: TopicController,
  relation: DrawnRelation,
  dragType: RelationDragType,
  press: MouseEvent,
  show: (curve: RelationCurve | undefined) => void,
) {
  const start = topic.pointInMap(press)
  const isEnd = dragType === 0 || dragType === 3
  let dragged: RelationCurve | undefined

  const move = (event: MouseEvent) => {
    const point = topic.pointInMap(event)
    if (!dragged && dragType === 'label' && getPointDistance(start, point) <= LABEL_CLICK_RANGE) return
    dragged = curveThrough(topic, relation, dragType, point)
    show(dragged)
    if (isEnd) topic.setCurrentHoverNodeId(topic.getNodeIdByPoint(point))
  }
  const release = (event: MouseEvent) => {
    dragging.abort()
    show(undefined)
    topic.setCurrentHoverNodeId()
    if (!dragged) return
    const { nodeId } = relation.nodeSaveInfo
    const ends = isEnd ? endsAfterDrop(topic, relation, dragType, topic.pointInMap(event)) : undefined
    if (!isEnd || ends) topic.updateRelationBranch(nodeId, dragged, ends)
  }
  const dragging = new AbortController()
  document.addEventListener('mousemove', move, { signal: dragging.signal })
  document.addEventListener('mouseup', release, { signal: dragging.signal, capture: true })
  const undoing = serviceAccessor.historyService.giveUpByUndo(() => {
    dragging.abort()
    show(undefined)
    topic.setCurrentHoverNodeId()
  })
  dragging.signal.addEventListener('abort', () => undoing.dispose())
}

function curveThrough(
  topic: TopicController,
  relation: DrawnRelation,
  dragType: RelationDragType,
  to: Point,
): RelationCurve {
  const curve = [...relation.curve]
  if (dragType === 'label') {
    // The middle of a curve goes three quarters of the way of its control points.
    const middle = bezierMidpoint(curve)
    const [x, y] = [((to.x - middle.x) * 4) / 3, ((to.y - middle.y) * 4) / 3]
    for (const index of [1, 2]) curve[index] = { x: curve[index].x + x, y: curve[index].y + y }
  } else curve[dragType] = to
  const [startBox, endBox] = relation.relationals.map((id) => topic.getNodeRect(topic.getNodeIdByRelationalId(id)))
  // The end in the hand is on no node.
  return drawnCurve(curve, dragType === 0 ? undefined : startBox, dragType === 3 ? undefined : endBox)
}

/** The nodes that the line joins now. Nothing when it goes back to where it was. */
function endsAfterDrop(topic: TopicController, { relationals }: DrawnRelation, dragType: 0 | 3, point: Point) {
  const [start, end] = relationals.map((id) => topic.getNodeIdByRelationalId(id))
  const target = topic.getNodeIdByPoint(point)
  if (target === start || (target !== undefined && target === end)) return undefined
  if (dragType === 3) return target === undefined ? [start] : [start, target]
  if (target === undefined) return undefined
  return end === undefined ? [target] : [target, end]
}
