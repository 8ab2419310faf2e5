import type { BranchLine } from '../lines/BranchLine'
import { MindType, type BranchType, type SkinType, type TopicNode } from '../records/topicRecords'
import type { TopicModel } from '../TopicModel'
import { FishboneLayout } from './FishboneLayout'
import type { GroupedSummaries, LaidOutNode, LaidOutSummary } from './LaidOutNode'
import type { MindLayoutBase, SiblingOrder } from './MindLayoutBase'
import { MindMapLayout } from './MindMapLayout'
import { OrganizationLayout } from './OrganizationLayout'

/** Everything that is drawn of a map. */
export interface TopicLayout {
  organizationMind: MindLayoutBase
  lines: BranchLine[]
  /** The root first. */
  nodeList: LaidOutNode[]
  /** All summaries. Those whose nodes are shown have a place. */
  summarizeNodes: LaidOutSummary[]
  groupSummarize: GroupedSummaries
  root: LaidOutNode
}

/** Lays a map out by making an instance. */
export interface MindLayoutClass extends SiblingOrder {
  new (root: TopicNode, summaries: LaidOutSummary[], lineType?: BranchType, skinType?: SkinType): MindLayoutBase
  /** Puts the children of every node in the order of their stored places. Changes the tree in place. */
  initSort(root: Pick<TopicNode, 'children'>): void
}

const layouts: Record<MindType, MindLayoutClass> = {
  [MindType.BrainMap]: MindMapLayout,
  [MindType.Fishbone]: FishboneLayout,
  [MindType.Organization]: OrganizationLayout,
}

/** A map of a type that nobody knows is drawn as a mind map, so that its texts can be read. */
export function layoutOfType(type: MindType): MindLayoutClass {
  return layouts[type] ?? MindMapLayout
}

/** Lays the map out from its data, which stay as they are. */
export function buildTopicLayout({ data }: Pick<TopicModel, 'data'>): TopicLayout {
  const { stateData: map } = data
  const origin = { _type: 'Point', x: 0, y: 0 } as const
  const rootNode: TopicNode = {
    _type: 'Node',
    nodeId: data.getIn('id'),
    title: map.title,
    contents: map.contents,
    children: map.orderChildren,
    contentWidth: map.contentWidth,
    contentHeight: map.contentHeight,
    actualContentWidth: 0,
    actualContentHeight: 0,
    expanded: true,
    isSubHide: map.isSubHide,
    erasable: map.erasable,
    nodeLink: map.nodeLink,
    nodeStyle: map.nodeStyle,
    nodeStyleInfo: map.nodeStyleInfo,
    location: origin,
    parentRootPoint: origin,
  }
  const summarizeNodes = map.summarizeNodes.map((summary) => ({
    ...summary,
    layoutWidth: 0,
    layoutHeight: 0,
    depend: [],
  }))
  const Layout = layoutOfType(map.type)
  const organizationMind = new Layout(rootNode, summarizeNodes, map.branchType, map.skin.skinType)
  return {
    organizationMind,
    lines: organizationMind.getLines(),
    nodeList: organizationMind.getNodeList(),
    summarizeNodes,
    groupSummarize: organizationMind.getGroupSummarize(),
    root: organizationMind.root,
  }
}
