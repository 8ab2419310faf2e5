import type { NodeContent, NodeDirection, NodeSizes, SummaryNode, TopicNode } from '../records/topicRecords'

/**
 * A node of the tree as one run of the layout placed it. All places are in the element's own units from the centre of
 * the root, with `y` downwards. Text and media are those of the model: never change them in place.
 */
export interface LaidOutNode extends Omit<TopicNode, 'children'> {
  /** Those that are shown. */
  children: LaidOutNode[]
  /** Hidden ones too. */
  realChildren: LaidOutNode[]
  /** A first-level node of a mind map or fishbone has its side's copy of the root. */
  parent?: LaidOutNode
  /** 0 for the root. */
  level: number
  /** The side to which the node's branch grows. */
  direction?: NodeDirection
  /** Top left corner of the box. A hidden node has the place where it was last. */
  left: number
  top: number
  /** The box with all that is shown below it in the tree. */
  layoutWidth: number
  layoutHeight: number
  /** The row or column of the children. */
  childrenWidth: number
  childrenHeight: number
  /** The room that the node takes among its siblings. Summaries may need more than the branch. */
  marginWidth: number
  marginHeight: number
  /** The branch with its summaries. */
  summaryWidth: number
  summaryHeight: number
}

/** A summary whose nodes aren't all shown on one side has no place. */
export interface LaidOutSummary extends SummaryNode {
  left?: number
  top?: number
  /** The side of the box that faces the summarised nodes. */
  direction?: NodeDirection
  /** Along the summarised nodes the length of these, away from them how far the summary reaches. */
  layoutWidth: number
  layoutHeight: number
  /** Summaries of the same parent that lie between this one and the nodes. */
  depend: LaidOutSummary[]
}

/** The summaries below each node, by its id. Those nearest to the nodes come first. */
export type GroupedSummaries = Map<string, LaidOutSummary[]>

/** Any node with a box: of the tree, a summary or the label of a relation line, which has no place of its own. */
export interface BoxedNode extends NodeContent, NodeSizes {
  expanded: boolean
  left?: number
  top?: number
  /** Of the tree's nodes only, like the parent. */
  level?: number
  parent?: LaidOutNode
}
