/*
 * Makes the lines of a map that grows downwards. A branch path leads from a node to one child by
 * way of the height halfway between them, with the branch type deciding the shape. The braces are
 * made by walking the tree, with one line for each node that has children.
 */
import type { Point } from '../../../kernel/base/PositionInfo'
import type { LaidOutNode } from '../layout/LaidOutNode'
import { BranchType } from '../records/topicRecords'
import { branchLine, type BranchLine } from './BranchLine'
import { at, bottomOf, bracePath, braceStep, middleX, polyline, verticalMidpoint } from './paths'

/** From below a node to the top of one of its children. */
export function organizationBranchPath(start: Point, end: Point, branchType: BranchType | undefined): string {
  const middle = verticalMidpoint(start, end)
  switch (branchType) {
    case BranchType.None:
      return ''
    case BranchType.Ellipse:
      return `${polyline(start, middle)} Q ${at({ x: end.x, y: middle.y })} ${at(end)}`
    case BranchType.StraightLine:
      return polyline(start, middle, end)
    case BranchType.BiasWithRadius:
      // The second bend lies halfway between the middle and the child: 70 for a middle at 55 and
      // an end at 85.
      return polyline(start, middle, { x: end.x, y: (middle.y + end.y) / 2 }, end)
    default:
      return elbow(start, middle, end)
  }
}

function elbow(start: Point, middle: Point, end: Point): string {
  if (Math.abs(start.x - end.x) < 2) {
    const x = (start.x + end.x) / 2
    return polyline({ x, y: start.y }, { x, y: end.y })
  }
  const { y } = middle
  // The corner starts 8 short of the child's column, on the side the line comes from: a start at x
  // 0 and an end at -52.5 give -44.5.
  const before = { x: end.x + (start.x > end.x ? 8 : -8), y }
  return `${polyline(start, middle, before)} Q ${at({ x: end.x, y })} ${at({ x: end.x, y: y + 8 })} L ${at(end)}`
}

/** Braces above the children of each node. A single child has a short line in place of one. */
export function organizationBraceLines(node: LaidOutNode): BranchLine[] {
  const { children } = node
  const first = children[0]
  if (!first) return []
  const step = braceStep(node.level)
  const middle = middleX(node)
  const edge = bottomOf(node)
  // The brace runs along x here, so its places are swapped when turned into points. Below the
  // root, children with their tops at 85 put the arms at 65 and the tip at 49.
  const path =
    children.length === 1
      ? polyline({ x: middle, y: edge + step }, { x: middle, y: edge + 3 * step })
      : bracePath(
          { start: middleX(first), end: middleX(children.at(-1)!), middle, arms: first.top - step, side: -1 },
          (y, x) => ({ x, y }),
        )
  return [branchLine(path, node.level), ...children.flatMap(organizationBraceLines)]
}
