import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import { branchLine, type BranchLine } from '../lines/BranchLine'
import { bottomOf, hasPlace, rightOf, type NodeBox } from '../lines/paths'
import { rootLevel } from '../nodeBox'
import type { BranchType, NodeDirection, SkinType, TopicNode } from '../records/topicRecords'
import type { GroupedSummaries, LaidOutNode, LaidOutSummary } from './LaidOutNode'

/** How a layout puts siblings in order: the one with the smaller number comes first. */
export interface SiblingOrder {
  orderOf(place: Point, parentLevel: number): number
}

/** For nodes that hang on one of the level. */
export const orderBelow =
  (layout: SiblingOrder, parentLevel: number) =>
  ({ location }: Pick<TopicNode, 'location'>): number =>
    location ? layout.orderOf(location, parentLevel) : 0

/** One run of a layout. Making it lays the map out. */
export abstract class MindLayoutBase {
  readonly root: LaidOutNode
  /** Of a mind map the sides, of a fishbone the lower and the upper half; each begins with a root of its own. */
  leftTree: LaidOutNode[] = []
  rightTree: LaidOutNode[] = []

  constructor(
    root: TopicNode,
    readonly lineType?: BranchType,
    readonly skinType?: SkinType,
  ) {
    this.root = prepare(root, rootLevel)
    this.root.left = -root.contentWidth / 2
    this.root.top = -root.contentHeight / 2
  }

  /** The root first. */
  abstract getNodeList(): LaidOutNode[]
  abstract getLines(): BranchLine[]

  getGroupSummarize(): GroupedSummaries {
    return new Map()
  }

  /** Puts the children of every node in the order of their stored places. Changes the tree in place. */
  static initSort(this: SiblingOrder, root: Pick<TopicNode, 'children'>) {
    const sort = ({ children }: Pick<TopicNode, 'children'>, level: number) => {
      const orderOf = orderBelow(this, level)
      children.sort((one, other) => orderOf(one) - orderOf(other))
      for (const child of children) sort(child, level + 1)
    }
    sort(root, rootLevel)
  }

  /** The box around all that has a place. It always contains the centre of the root. */
  static getBoundingRect(
    nodes: readonly LaidOutNode[],
    summaries: readonly LaidOutSummary[],
    others: readonly NodeBox[] = [],
  ): Rect {
    let [left, top, right, bottom] = [0, 0, 0, 0]
    for (const box of [...nodes, ...summaries.filter(hasPlace), ...others]) {
      left = Math.min(left, box.left)
      top = Math.min(top, box.top)
      right = Math.max(right, rightOf(box))
      bottom = Math.max(bottom, bottomOf(box))
    }
    return { x: left, y: top, width: right - left, height: bottom - top }
  }
}

function prepare(node: TopicNode, level: number, parent?: LaidOutNode): LaidOutNode {
  const prepared: LaidOutNode = {
    ...node,
    children: [],
    realChildren: [],
    parent,
    level,
    left: node.location?.x ?? 0,
    top: node.location?.y ?? 0,
    layoutWidth: 0,
    layoutHeight: 0,
    childrenWidth: 0,
    childrenHeight: 0,
    marginWidth: 0,
    marginHeight: 0,
    summaryWidth: 0,
    summaryHeight: 0,
  }
  prepared.realChildren = node.children.map((child) => prepare(child, level + 1, prepared))
  prepared.children = prepared.realChildren.filter(({ expanded }) => expanded)
  return prepared
}

/** The node and all that is shown below it, level by level. */
export function expandTree(node: LaidOutNode, direction: NodeDirection): LaidOutNode[] {
  const nodes = [node]
  for (const listed of nodes) {
    listed.direction = direction
    nodes.push(...listed.children)
  }
  return nodes
}

/** One side of the root as a tree of its own. */
export function sideTree(
  root: LaidOutNode,
  direction: NodeDirection,
  isOnSide: (child: LaidOutNode) => boolean,
): LaidOutNode[] {
  const sideRoot = { ...root, children: root.children.filter(isOnSide) }
  for (const child of sideRoot.children) child.parent = sideRoot
  return expandTree(sideRoot, direction)
}

/** A line from each node to each of its children, every branch in one piece. */
export function collectBranchLines(
  node: LaidOutNode,
  startOf: (parent: LaidOutNode) => Point,
  endOf: (child: LaidOutNode) => Point,
  pathOf: (start: Point, end: Point, childLevel: number) => string,
): BranchLine[] {
  return node.children.flatMap((child) => [
    branchLine(pathOf(startOf(node), endOf(child), child.level), node.level),
    ...collectBranchLines(child, startOf, endOf, pathOf),
  ])
}
