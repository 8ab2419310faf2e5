/*
 * Makes the lines of a map whose branches lie to the right and left of a root centred on the
 * origin, so the sign of x tells the side. A single path from a node to a child is shaped by its
 * branch type. Braces and the underline skin instead walk the tree from a given node and return a
 * flat list, handing each path to branchLine with the level it belongs to.
 */
import type { Point } from '../../../kernel/base/PositionInfo'
import type { LaidOutNode } from '../layout/LaidOutNode'
import { BranchType, NodeDirection } from '../records/topicRecords'
import { branchLine, type BranchLine } from './BranchLine'
import {
  at,
  bottomOf,
  bracePath,
  braceStep,
  horizontalMidpoint,
  middleY,
  polyline,
  rightOf,
  type NodeBox,
} from './paths'

/** From a node to one of its children. */
export function mindMapBranchPath(
  start: Point,
  end: Point,
  childLevel: number,
  branchType: BranchType | undefined,
  root: Pick<NodeBox, 'contentWidth'>,
): string {
  const isFromRoot = childLevel <= 1
  const side = end.x > 0 ? 1 : -1
  // Lines from the root bend at once, while deeper ones first run level to halfway: from x 190 to
  // 230 they turn at 210.
  const turn = isFromRoot ? start : horizontalMidpoint(start, end)
  const stem = isFromRoot ? [start] : [start, turn]
  switch (branchType) {
    case BranchType.None:
      return ''
    case BranchType.StraightLine:
      return polyline(...stem, end)
    case BranchType.BiasWithRadius:
      return polyline(...stem, { x: end.x - side * (isFromRoot ? 20 : 10), y: end.y }, end)
    case BranchType.PolyLineWithRadius:
      return isFromRoot ? rootStem(start, end, root) : elbow(start, end)
    default:
      // A stem of one point is just a move, so from the root the curve starts right there: (50, 0)
      // to (110, -32.5) gives "M 50 0 Q 50 -32.5 110 -32.5". An undefined branch type is drawn
      // this way too.
      return `${polyline(...stem)} Q ${at({ x: turn.x, y: end.y })} ${at(end)}`
  }
}

/** Up or down from inside the root, nearer to its centre the farther the child is, and then across. */
function rootStem(start: Point, end: Point, { contentWidth }: Pick<NodeBox, 'contentWidth'>): string {
  // A root 100 wide with a child 32.5 higher gives 50 - 6.5 = 43.5. The floor of 0 keeps the stem
  // from crossing to the other side when a child is very far up or down.
  const distance = Math.max(Math.trunc(contentWidth / 2) - 0.2 * Math.abs(end.y - start.y), 0)
  const x = end.x > 0 ? distance : -distance
  return polyline({ x, y: 0 }, { x, y: end.y }, end)
}

function elbow(start: Point, end: Point): string {
  // Ends less than 5 apart in height get one level line at their mean instead of a tiny step.
  if (Math.abs(start.y - end.y) < 5) {
    const y = (start.y + end.y) / 2
    return polyline({ x: start.x, y }, { x: end.x, y })
  }
  const { x } = horizontalMidpoint(start, end)
  return polyline(start, { x, y: start.y }, { x, y: end.y }, end)
}

/** Braces around the children of each node. A single child has a short line in place of one. */
export function mindMapBraceLines(node: LaidOutNode, direction: NodeDirection): BranchLine[] {
  const { children } = node
  const first = children[0]
  if (!first) return []
  const isRight = direction === NodeDirection.right
  const outwards = isRight ? 1 : -1
  // The step is negative on the left, so adding it moves away from the node on either side.
  const step = outwards * braceStep(node.level)
  const middle = middleY(node)
  const edge = isRight ? rightOf(node) : node.left
  const path =
    children.length === 1
      ? polyline({ x: edge + step, y: middle }, { x: edge + 3 * step, y: middle })
      : bracePath(
          {
            start: middleY(first),
            end: middleY(children.at(-1)!),
            middle,
            arms: (isRight ? first.left : rightOf(first)) - step,
            side: isRight ? -1 : 1,
          },
          (x, y) => ({ x, y }),
        )
  // The direction is handed down unchanged, because it is what tells each deeper call which edge
  // to start from.
  return [branchLine(path, node.level), ...children.flatMap((child) => mindMapBraceLines(child, direction))]
}

function nodeUnderline(node: LaidOutNode): BranchLine {
  const y = bottomOf(node)
  return branchLine(polyline({ x: node.left, y }, { x: rightOf(node), y }), node.level)
}

/** Every node of a side is underlined, and the underlines are joined. */
export function underlineSkinLines(node: LaidOutNode): BranchLine[] {
  // A connector takes the level of the parent, an underline that of its own node.
  return [
    nodeUnderline(node),
    ...node.children.map((child) => branchLine(underlineConnector(node, child), node.level)),
    ...node.children.flatMap(underlineSkinLines),
  ]
}

function underlineConnector(parent: NodeBox, child: NodeBox): string {
  const isRight = child.left > 0
  const start = { x: isRight ? rightOf(parent) : parent.left, y: bottomOf(parent) }
  const end = { x: isRight ? child.left : rightOf(child), y: bottomOf(child) }
  // Underlines less than 4 apart in height are joined directly, as there is no room for the
  // rounded corner.
  if (Math.abs(start.y - end.y) < 4) return polyline(start, end)
  const outwards = isRight ? 8 : -8
  const onwards = end.y > start.y ? 8 : -8
  const x = start.x + outwards
  const corner = `Q ${at({ x, y: end.y })} ${at({ x: x + outwards, y: end.y })}`
  // From (50, 25) to (110, -12.5) the upright stands at x 58 and stops at -4.5, 8 short of the
  // child's underline. The curve then ends at (66, -12.5).
  return `${polyline(start, { x, y: start.y }, { x, y: end.y - onwards })} ${corner} L ${at(end)}`
}
