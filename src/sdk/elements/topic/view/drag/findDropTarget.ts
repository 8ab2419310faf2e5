/*
 * Turns a pointer position into the node and the side of it where dragged nodes would land.
 * `findDropTarget` first checks that the pointer is within the map or its margin, then hands over
 * to the search for the map's type. Mind maps and organizations share `findAlong` and differ only
 * in the axis they pass to it, while fishbones have a search of their own. Inside the margin there
 * is a target for every position.
 */
import type { Point, Rect } from '../../../../kernel/base/PositionInfo'
import type { TopicLayout } from '../../layout/buildTopicLayout'
import type { LaidOutNode } from '../../layout/LaidOutNode'
import type { MindLayoutBase } from '../../layout/MindLayoutBase'
import { bottomOf, middleX, middleY, rightOf } from '../../lines/paths'
import { MindType, NodeDropType } from '../../records/topicRecords'
import { pointInRect } from '../../relations/relationGeometry'

/** Where dragged nodes would land. */
export interface DropTarget {
  node: LaidOutNode
  type: NodeDropType
}

const { child, beforeSibling, afterSibling } = NodeDropType

/** How far beside the map nodes can still be dropped. */
const marginX = 140
const marginY = 80

const dropTargetFinders: Record<MindType, (layout: MindLayoutBase, point: Point) => DropTarget> = {
  [MindType.BrainMap]: findInMindMap,
  [MindType.Organization]: findInOrganization,
  [MindType.Fishbone]: findInFishbone,
}

/** All places are from the centre of the root. */
export function findDropTarget(
  { organizationMind, mindInfo }: Pick<TopicLayout, 'organizationMind'> & { mindInfo: Rect },
  type: MindType,
  point: Point,
): DropTarget | undefined {
  const { x, y, width, height } = mindInfo
  // The margin is added on both sides. In the test a1 ends at 300, so a mind map takes drops up to
  // 440 and a pointer at 500 finds nothing.
  const area = { x: x - marginX, y: y - marginY, width: width + 2 * marginX, height: height + 2 * marginY }
  return pointInRect(area, point) ? (dropTargetFinders[type] ?? findInMindMap)(organizationMind, point) : undefined
}

function findInMindMap({ leftTree, rightTree }: MindLayoutBase, { x, y }: Point): DropTarget {
  // The first entry of each tree stands for the root with the branches of that side alone. A side
  // without branches thus yields the root itself.
  const [root] = x > 0 ? rightTree : leftTree
  return findAlong(root, {
    place: y,
    middleOf: middleY,
    roomOf: ({ summaryHeight }) => summaryHeight,
    isBeyond: (node) => (x > 0 ? x > rightOf(node) : x < node.left),
  })
}

function findInOrganization({ root }: MindLayoutBase, { x, y }: Point): DropTarget {
  return findAlong(root, {
    place: x,
    middleOf: middleX,
    roomOf: ({ summaryWidth }) => summaryWidth,
    isBeyond: (node) => y > bottomOf(node),
  })
}

interface Search {
  /** Of the pointer, on the axis on which siblings follow each other. */
  place: number
  middleOf(node: LaidOutNode): number
  /** Of the node's branch. */
  roomOf(node: LaidOutNode): number
  /** Whether the pointer is among the node's children rather than on the node. */
  isBeyond(node: LaidOutNode): boolean
}

/**
 * Goes down one level for each node the pointer has passed. At 190, -40 in the test it is beyond
 * a, which ends at 180, but not beyond a1, so it lands beside a1.
 */
function findAlong(start: LaidOutNode, { place, middleOf, roomOf, isBeyond }: Search): DropTarget {
  let node = start
  while (node.children.length > 0) {
    const [first] = node.children
    if (place < middleOf(first) - roomOf(first) / 2) return { node: first, type: beforeSibling }
    // Only the far edge is compared, so a gap between two branches belongs to the later one. This
    // needs siblings in ascending order along the axis.
    const nearest = node.children.find((sibling) => place < middleOf(sibling) + roomOf(sibling) / 2)
    if (!nearest) return { node: node.children.at(-1)!, type: afterSibling }
    if (!isBeyond(nearest)) return { node: nearest, type: place < middleOf(nearest) ? beforeSibling : afterSibling }
    node = nearest
  }
  return { node, type: child }
}

function findInFishbone({ leftTree, rightTree }: MindLayoutBase, { x, y }: Point): DropTarget {
  const isUpper = y < 0
  const [root] = isUpper ? rightTree : leftTree
  const bones = root.children
  if (bones.length === 0) return { node: root, type: child }
  if (x < bones[0].left) return { node: bones[0], type: beforeSibling }

  // Everything else goes by the distance from the spine.
  const distance = Math.abs(y)
  // Past the last bone, the last one is still used.
  const bone = bones.find(({ left, layoutWidth }) => left + layoutWidth > x) ?? bones.at(-1)!
  if (distance < Math.abs(bone.top)) return { node: bone, type: afterSibling }
  const besideBone = bone.children.find(({ top }) => Math.abs(top) > distance)
  if (!besideBone) return { node: bone, type: child }
  // With a1 at 218 the limit is 258: 200 lands before a1, 270 goes on to its children.
  if (x < besideBone.left + 40) return { node: besideBone, type: beforeSibling }

  const isPassed = ({ top, layoutHeight }: LaidOutNode) => Math.abs(isUpper ? top + layoutHeight : top) < distance
  let node = besideBone
  while (node.children.length > 0) {
    node = node.children.find(isPassed) ?? node.children.at(-1)!
    // Siblings beyond the bones follow each other towards the spine, so farther out means before.
    if (x < rightOf(node)) return { node, type: distance > Math.abs(middleY(node)) ? beforeSibling : afterSibling }
  }
  return { node, type: child }
}
