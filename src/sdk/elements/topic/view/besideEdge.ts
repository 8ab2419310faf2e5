/*
 * Finds where a control stands beside a box, centred along the chosen edge.
 */
import type { Point } from '../../../kernel/base/PositionInfo'
import { bottomOf, middleX, middleY, rightOf, type NodeBox } from '../lines/paths'
import { NodeDirection } from '../records/topicRecords'

/** At the middle of that edge of the box, so far outside. */
export function besideEdge(box: NodeBox, direction: NodeDirection, distance: number): Point {
  // With a box 185 by 63 around the origin, `right` and a distance of 5 give x 97.5 and y 0.
  switch (direction) {
    case NodeDirection.top:
      return { x: middleX(box), y: box.top - distance }
    case NodeDirection.bottom:
      return { x: middleX(box), y: bottomOf(box) + distance }
    case NodeDirection.left:
      return { x: box.left - distance, y: middleY(box) }
    case NodeDirection.right:
      return { x: rightOf(box) + distance, y: middleY(box) }
  }
}
