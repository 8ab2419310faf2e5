/*
 * Lays a map out as two trees, each beginning with a root of its own. Both are stacked as though
 * they grew to the right, and the left one is mirrored afterwards. The constructor does all of
 * this, so the getters only join the finished sides, and the lines follow the places that stacking
 * left in the nodes.
 */
import type { Point } from '../../../kernel/base/PositionInfo'
import type { BranchLine } from '../lines/BranchLine'
import { mindMapBraceLines, mindMapBranchPath, underlineSkinLines } from '../lines/mindMapLines'
import { leftMiddle, rightMiddle } from '../lines/paths'
import { rootLevel } from '../nodeBox'
import { BranchType, NodeDirection, SkinType, type TopicNode } from '../records/topicRecords'
import { groupSummarize } from './groupSummarize'
import type { GroupedSummaries, LaidOutNode, LaidOutSummary } from './LaidOutNode'
import { collectBranchLines, MindLayoutBase, sideTree } from './MindLayoutBase'
import { getParentDistance, sideways, stackTree, type Stacking } from './stackTree'

const stacking: Stacking = {
  ...sideways,
  // Two branches 40 high below the root take 40 + 25 + 40 = 105, so they start at -52.5 and 12.5.
  siblingGap: (parentLevel) => (parentLevel === rootLevel ? 25 : 12),
  summarizedGap: 12,
}

/** The root in the middle, its branches to the right and left of it. */
export class MindMapLayout extends MindLayoutBase {
  static parentDistance = getParentDistance(1)

  private leftGroupSummary: GroupedSummaries
  private rightGroupSummary: GroupedSummaries

  constructor(root: TopicNode, summaries: LaidOutSummary[], lineType?: BranchType, skinType?: SkinType) {
    super(root, lineType, skinType)
    const { left, right } = NodeDirection
    // A node that was never on a side belongs to the right one.
    const isLeft = ({ location }: LaidOutNode) => location !== undefined && location.x < 0
    this.leftTree = sideTree(this.root, left, isLeft)
    this.rightTree = sideTree(this.root, right, (node) => !isLeft(node))
    // Summaries face back towards their nodes, so those on the left face right. One over nodes of
    // both sides gets into neither map.
    this.leftGroupSummary = groupSummarize(this.leftTree, summaries, right)
    this.rightGroupSummary = groupSummarize(this.rightTree, summaries, left)
    stackTree(this.leftTree, this.leftGroupSummary, stacking)
    stackTree(this.rightTree, this.rightGroupSummary, stacking)
    // Mirrors at x = 0: a branch 80 wide at 110 goes to -110 - 80 = -190. A root 100 wide at -50
    // stays there.
    for (const node of [...this.leftTree, ...[...this.leftGroupSummary.values()].flat()])
      node.left = -node.left! - node.contentWidth
  }

  getNodeList(): LaidOutNode[] {
    // Both trees begin with the root, so the left one gives up its own.
    return [...this.rightTree, ...this.leftTree.slice(1)]
  }

  getGroupSummarize(): GroupedSummaries {
    const groups = new Map(this.rightGroupSummary)
    // Both sides can have summaries under the root's id, so the lists are joined instead of
    // replaced.
    for (const [parentId, summaries] of this.leftGroupSummary)
      groups.set(parentId, [...(groups.get(parentId) ?? []), ...summaries])
    return groups
  }

  getLines(): BranchLine[] {
    const { right, left } = NodeDirection
    return [...this.linesOf(this.rightTree[0], right), ...this.linesOf(this.leftTree[0], left)]
  }

  private linesOf(sideRoot: LaidOutNode, side: NodeDirection): BranchLine[] {
    // The skin is asked first and wins over any line type, braces included.
    if (this.skinType === SkinType.UnderlineSkin) return underlineSkinLines(sideRoot)
    if (this.lineType === BranchType.Brace) return mindMapBraceLines(sideRoot, side)
    const [startOf, endOf] = side === NodeDirection.right ? [rightMiddle, leftMiddle] : [leftMiddle, rightMiddle]
    return collectBranchLines(sideRoot, startOf, endOf, (start, end, level) =>
      mindMapBranchPath(start, end, level, this.lineType, this.root),
    )
  }

  static orderOf({ y }: Point): number {
    return y
  }
}
