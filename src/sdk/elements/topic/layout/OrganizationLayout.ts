/*
 * Lays a map out as one tree that grows downwards, using the shared stacking with the vertical
 * axis leading away from the parent. The constructor expands the tree, groups the summaries and
 * then stacks both, in this order, because stacking reads the groups. The lines are made on
 * request from the finished places.
 */
import type { Point } from '../../../kernel/base/PositionInfo'
import type { BranchLine } from '../lines/BranchLine'
import { organizationBraceLines, organizationBranchPath } from '../lines/organizationLines'
import { bottomCentre, topCentre } from '../lines/paths'
import { BranchType, NodeDirection, type SkinType, type TopicNode } from '../records/topicRecords'
import { groupSummarize } from './groupSummarize'
import type { GroupedSummaries, LaidOutNode, LaidOutSummary } from './LaidOutNode'
import { collectBranchLines, expandTree, MindLayoutBase } from './MindLayoutBase'
import { downwards, getParentDistance, stackTree, type Stacking } from './stackTree'

const brotherDistance = 25
/**
 * Siblings are 25 apart at every level. Two nodes 80 wide below the root take 185, so they start
 * at -92.5 and 12.5.
 */
const stacking: Stacking = { ...downwards, siblingGap: () => brotherDistance, summarizedGap: brotherDistance }

/** The root on top, every node's children in a row below it. */
export class OrganizationLayout extends MindLayoutBase {
  static parentDistance = getParentDistance(1)

  private nodeList: LaidOutNode[]
  private groupSummary: GroupedSummaries

  constructor(root: TopicNode, summaries: LaidOutSummary[], lineType?: BranchType, skinType?: SkinType) {
    super(root, lineType, skinType)
    this.nodeList = expandTree(this.root, NodeDirection.bottom)
    // Summaries lie below their nodes and so face up.
    this.groupSummary = groupSummarize(this.nodeList, summaries, NodeDirection.top)
    stackTree(this.nodeList, this.groupSummary, stacking)
  }

  getNodeList(): LaidOutNode[] {
    return this.nodeList
  }

  getGroupSummarize(): GroupedSummaries {
    return this.groupSummary
  }

  getLines(): BranchLine[] {
    if (this.lineType === BranchType.Brace) return organizationBraceLines(this.root)
    // Lines run from the bottom of a parent to the top of its child.
    return collectBranchLines(this.root, bottomCentre, topCentre, (start, end) =>
      organizationBranchPath(start, end, this.lineType),
    )
  }

  static orderOf({ x }: Point): number {
    return x
  }
}
