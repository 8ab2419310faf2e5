import type { BranchLine } from '../lines/BranchLine'
import type { BranchType } from '../records/topicRecords'
import type { GroupedSummaries, LaidOutNode, LaidOutSummary } from './LaidOutNode'

/** One run of a layout. Making it lays the map out. */
export interface MindLayout {
  root: LaidOutNode
  lineType?: BranchType
  /** Of a mind map the sides, of a fishbone the lower and the upper half; each begins with a root of its own. */
  leftTree: LaidOutNode[]
  rightTree: LaidOutNode[]
  /** The root first. */
  getNodeList(): LaidOutNode[]
  getLines(): BranchLine[]
  getGroupSummarize(): GroupedSummaries
}

/** What `buildTopicLayout(model)` gives: everything that is drawn of a map. */
export interface TopicLayout {
  organizationMind: MindLayout
  /** The root first. */
  nodeList: LaidOutNode[]
  lines: BranchLine[]
  /** All summaries. Those whose nodes are shown have a place. */
  summarizeNodes: LaidOutSummary[]
  groupSummarize: GroupedSummaries
  root: LaidOutNode
}
