/*
 * Lays a map out as a fishbone and gives the paths of its lines. The root's children, the labels,
 * are split into an upper and a lower half by their stored place. Each half is measured from the
 * leaves up and then placed as if it were above the spine; the lower one is mirrored afterwards.
 * Since both halves share their nodes with the tree of `root`, the lines can be drawn from there
 * once the constructor is done. Sizes must be known before places, and `placeAlongBone` still
 * widens a label before the next one is placed.
 */
import { maxBy, sumBy } from 'lodash-es'
import type { Point } from '../../../kernel/base/PositionInfo'
import { branchLine, type BranchLine } from '../lines/BranchLine'
import { fishboneBonePath, fishboneDeepPath, fishboneLevel3Path } from '../lines/fishboneLines'
import { bottomOf, leftMiddle, middleX, middleY, polyline, rightOf } from '../lines/paths'
import { rootLevel } from '../nodeBox'
import { NodeDirection, SkinType, type BranchType, type TopicNode } from '../records/topicRecords'
import { fishboneDistances } from './fishboneDistances'
import type { LaidOutNode, LaidOutSummary } from './LaidOutNode'
import { MindLayoutBase, sideTree } from './MindLayoutBase'

const { level1MidDistance, firstLevel1Start, level1ParentDistance, angel } = fishboneDistances
const { level3ParentDistance, level3BrotherDistance: gap } = fishboneDistances

/** How far the lower bones stand behind the upper ones. */
const LOWER_HALF_SHIFT = 40

/** The root as the head, bones with labels above and below a spine. It has no room for summaries. */
export class FishboneLayout extends MindLayoutBase {
  /**
   * A label without a stored place, or with `y` of 0 or more, goes to the lower half. `sideTree`
   * lists parents before children, so the reversed run measures children first.
   */
  constructor(root: TopicNode, _summaries: LaidOutSummary[], lineType?: BranchType, skinType?: SkinType) {
    super(root, lineType, skinType)
    const isUpper = ({ location }: LaidOutNode) => location !== undefined && location.y < 0
    this.rightTree = sideTree(this.root, NodeDirection.right, isUpper)
    this.leftTree = sideTree(this.root, NodeDirection.right, (node) => !isUpper(node))
    for (const half of [this.leftTree, this.rightTree]) {
      for (const node of half.toReversed()) measure(node)
      placeLabels(half[0])
    }
    // Mirrors each box at the spine, leaving out the half's root. A box with top -100 and height
    // 30 ends at -70, so its new top is 100 - 30 = 70.
    for (const node of this.leftTree.slice(1)) {
      node.top = -node.top - node.contentHeight
      node.left += LOWER_HALF_SHIFT
    }
  }

  /**
   * Both halves begin with a copy of the root. They become one head that has the upper labels
   * first and then the lower ones.
   */
  getNodeList(): LaidOutNode[] {
    const [head, ...upper] = this.rightTree
    const [{ children: lowerLabels }, ...lower] = this.leftTree
    return [{ ...head, children: [...head.children, ...lowerLabels] }, ...upper, ...lower]
  }

  /**
   * Without labels there is no spine either, and `Math.max` of nothing would be -Infinity. The
   * spine starts at the root's right edge and ends a little beyond the left edge of the rightmost
   * label.
   */
  getLines(): BranchLine[] {
    const labels = this.root.children
    if (labels.length === 0) return []
    const spineEnd = Math.max(...labels.map(({ left }) => left)) + level3ParentDistance / 2
    const paths = [
      polyline({ x: this.root.contentWidth / 2, y: 0 }, { x: spineEnd, y: 0 }),
      ...labels.flatMap((label) => [
        fishboneBonePath(label, this.lineType, this.skinType),
        ...this.pathsBeyondLabel(label),
      ]),
    ]
    return paths.map((path) => branchLine(path, rootLevel))
  }

  /** The bone goes on along the label's children. */
  private pathsBeyondLabel(label: LaidOutNode): string[] {
    // `farthest` is the child with the greatest `left`, where the bone ends. The bone starts at
    // the side of the label turned away from the spine: the bottom for a lower label, the top for
    // an upper one.
    const { children } = label
    const farthest = maxBy(children, 'left')
    if (!farthest) return []
    const start = { x: middleX(label), y: label.top > 0 ? bottomOf(label) : label.top }
    const end = leftMiddle(farthest)
    const bone =
      this.skinType === SkinType.UnderlineSkin ? underlinedBone(start, end, children) : [polyline(start, end)]
    return [...bone, ...children.flatMap((child) => this.pathsBelow(child))]
  }

  private pathsBelow(node: LaidOutNode): string[] {
    const pathTo = node.level === 2 ? fishboneLevel3Path : fishboneDeepPath
    return node.children.flatMap((child) => [pathTo(node, child, this.skinType), ...this.pathsBelow(child)])
  }

  /** Labels and their children follow the spine and the bones, all others the distance from the spine. */
  static orderOf({ x, y }: Point, parentLevel: number): number {
    // Negative, so that the node farther from the spine comes first: -200 gives -200 and sorts
    // before -120. The absolute value makes this hold in both halves.
    return parentLevel <= 1 ? x : -Math.abs(y)
  }
}

/** The bone as far as the outermost underline, and the underlines of the nodes along it. */
function underlinedBone(start: Point, end: Point, nodes: LaidOutNode[]): string[] {
  // Finds where the bone crosses the height of each node's bottom edge. From (100, -80) to (160,
  // -200), a bottom at -140 is half the way, so the underline starts at x = 130.
  const underlines = nodes.map((node) => {
    const y = bottomOf(node)
    const x = start.x + ((y - start.y) / (end.y - start.y)) * (end.x - start.x)
    return [
      { x, y },
      { x: rightOf(node), y },
    ] as const
  })
  // In the lower half the bottom edge lies beyond the middle at which `end` was taken, so the bone
  // is drawn to the outermost underline instead. There is at least one node, as the caller has
  // found a farthest one.
  const [outermost] = maxBy(underlines, ([{ y }]) => Math.abs(y))!
  return [polyline(start, outermost), ...underlines.map((points) => polyline(...points))]
}

/**
 * Needs the children's sizes. Labels get just their own width here, and `placeAlongBone` adds the
 * rest. A node on the bone has its children beneath it, so heights add up with a gap before each
 * child; deeper nodes have them at their right, so widths add up. The 0 in `widest` covers a node
 * without children.
 */
function measure(node: LaidOutNode) {
  const { level, children, contentWidth, contentHeight } = node
  const widest = (room: number) => Math.max(...children.map(({ layoutWidth }) => layoutWidth + room), 0)
  const total = sumBy(children, 'layoutHeight')
  const gaps = Math.max(children.length - 1, 0) * gap
  if (level <= 1) {
    node.layoutWidth = contentWidth
  } else if (level === 2) {
    node.layoutWidth = Math.max(contentWidth, widest(level1ParentDistance))
    node.layoutHeight = contentHeight + total + children.length * gap
  } else {
    node.layoutWidth = contentWidth + widest(level3ParentDistance)
    node.layoutHeight = level === 3 ? Math.max(contentHeight, total + gaps) : Math.max(contentHeight, total) + gaps
  }
}

/** Above the spine. Each label begins where all that belongs to the one before has ended. */
function placeLabels(root: LaidOutNode) {
  // The root's centre is at 0, so half its width leads to its right edge. A width of 0 counts as
  // 100.
  let left = firstLevel1Start + (root.contentWidth || 100) / 2
  for (const label of root.children) {
    label.left = left
    label.top = -level1MidDistance - label.contentHeight
    placeAlongBone(label)
    left += label.layoutWidth + level1ParentDistance / 2
  }
}

/** Away from the spine, as slanted as the bone. Widens the label's room by what stands out. */
function placeAlongBone(label: LaidOutNode) {
  // Goes upwards: `bottom` is the lower limit for the next node, and each takes its whole
  // `layoutHeight`. The shift to the right grows with the height. If `angel` were 0.5 and `start`
  // -110, a node with top -150 would stand 20 to the right of the label's middle.
  const start = label.top - gap
  let bottom = start
  for (const node of label.children) {
    node.top = bottom - node.layoutHeight
    node.left = middleX(label) + angel * (start - node.top)
    label.layoutWidth = Math.max(label.layoutWidth, node.left + node.layoutWidth - label.left)
    placeBelow(node)
    bottom = node.top - gap
  }
}

/**
 * The column is set in by two thirds of the distance that `measure` reserved in the width, so it
 * stays within the node's room.
 */
function placeBelow(node: LaidOutNode) {
  const left = node.left + (level1ParentDistance * 2) / 3
  placeInColumn(node.children, left, bottomOf(node) + gap)
}

/**
 * Each node is centred in a slot of its `layoutHeight`: in a slot of 60 a box of 20 starts 20
 * lower. Going back half the slot from the node's middle gives the slot's top, where the column of
 * its own children begins.
 */
function placeInColumn(nodes: LaidOutNode[], left: number, top: number) {
  let start = top
  for (const node of nodes) {
    node.left = left
    node.top = start + (node.layoutHeight - node.contentHeight) / 2
    placeInColumn(node.children, rightOf(node) + level3ParentDistance, middleY(node) - node.layoutHeight / 2)
    start += node.layoutHeight + gap
  }
}
