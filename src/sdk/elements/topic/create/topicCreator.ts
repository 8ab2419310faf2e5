/*
 * Builds the records that make up a mind map: single nodes, summaries, relation lines and a whole
 * new map. topicCreator looks up the start of the chosen type, makes one first-level node for each
 * place and wraps them, together with the root's own fields, in an element record. The builders
 * take sizes and fonts from the level styles and colours from a skin. Nodes, summaries and labels
 * get a fresh uuid, while the refs in a summary carry the ids of nodes that exist already.
 */
import type { Point } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { uuid } from '../../../kernel/utils/uuid'
import { colorBrushCreator } from '../../../model/brushes'
import type { StoredPoint } from '../../../model/ElementData'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'
import type { RichText } from '../../../text-layer/RichText'
import { richTextSaveInfoCreator, SizeToContentForText } from '../../../text-layer/richTextSaveInfoCreator'
import { brushColor } from '../../brushColor'
import {
  BranchType,
  ExpandBehavior,
  MindType,
  type NodeStyle,
  type RelationNode,
  type SummaryNode,
  type SummaryRef,
  type TopicNode,
  type TopicSkin,
} from '../records/topicRecords'
import { getTopicLevelStyle, TopicLevelStyle } from '../skins/topicLevelStyles'
import { topicSkinOf, topicSkinPresets } from '../skins/topicSkinPresets'

/** How a new map of each type starts. The places of its branches tell their sides and order. */
const starts: Record<MindType, { branchType: BranchType; places: [x: number, y: number][] }> = {
  [MindType.Organization]: {
    branchType: BranchType.PolyLineWithRadius,
    places: [
      [-100, -10],
      [-90, -10],
      [50, -10],
      [100, -10],
    ],
  },
  [MindType.BrainMap]: {
    branchType: BranchType.Ellipse,
    places: [
      [90, -100],
      [90, -50],
      [90, 50],
      [90, 100],
    ],
  },
  [MindType.Fishbone]: {
    branchType: BranchType.StraightLine,
    places: [
      [90, -90],
      [180, -90],
      [90, 90],
      [190, 90],
    ],
  },
}

/**
 * The first preset in the list is the default, so reordering topicSkinPresets changes how new maps
 * look. The list must not be empty, since this runs on import.
 */
const [{ skin: defaultPreset }] = topicSkinPresets
const defaultSkin = topicSkinOf(defaultPreset)

export function buildPoint(x: number, y: number): StoredPoint {
  return { _type: 'Point', x, y }
}

export function buildNodeStyle(fill = '#b1ceff', stroke = '#698ED9'): NodeStyle {
  return { _type: 'NodeStyle', fill: colorBrushCreator(fill), stroke: colorBrushCreator(stroke) }
}

function titleOf(text: string, level: TopicLevelStyle): RichText {
  const { fontSize, foreground } = getTopicLevelStyle(level)
  return richTextSaveInfoCreator({ text, fontSize, foreground, sizeToContent: SizeToContentForText.WidthAndHeight })
}

const textSizeOf = (level: TopicLevelStyle) => {
  const { textWidth: width, textHeight: height } = getTopicLevelStyle(level)
  return { width, height }
}

/**
 * Only level1 gets the first-level colours and title. Any other level falls to those of the deeper
 * nodes, the summary level too, which is how the label of a relation line is coloured.
 */
export function buildTopicNode(
  location: Point = { x: 1, y: 1 },
  level = TopicLevelStyle.level1,
  skin: TopicSkin = defaultSkin,
  title = level === TopicLevelStyle.level1 ? '分支主题' : '子主题',
): TopicNode {
  const { contentWidth, contentHeight } = getTopicLevelStyle(level)
  const [fill, stroke] =
    level === TopicLevelStyle.level1
      ? [skin.firstLevelNodeFill, skin.firstLevelNodeStroke]
      : [skin.highLevelNodeFill, skin.highLevelNodeStroke]
  return {
    _type: 'Node',
    nodeId: uuid(),
    title: titleOf(title, level),
    contents: [],
    children: [],
    contentWidth,
    contentHeight,
    actualContentWidth: 0,
    actualContentHeight: 0,
    expanded: true,
    isSubHide: false,
    location: buildPoint(location.x, location.y),
    parentRootPoint: buildPoint(0, 33),
    nodeStyle: buildNodeStyle(brushColor(fill), brushColor(stroke)),
  }
}

/** The nodes must be adjacent siblings, in their order. */
export function buildSummaryNode(nodeIds: string[], skin: TopicSkin): SummaryNode {
  // A summary takes its size from the summary level but its colours from the first-level nodes.
  const { contentWidth, contentHeight } = getTopicLevelStyle(TopicLevelStyle.summary)
  const nodeStyle = buildNodeStyle(brushColor(skin.firstLevelNodeFill), brushColor(skin.firstLevelNodeStroke))
  return {
    _type: 'Node',
    nodeId: uuid(),
    title: titleOf('总结', TopicLevelStyle.summary),
    contents: [],
    children: nodeIds.map(buildSummaryRef),
    contentWidth,
    contentHeight,
    actualContentWidth: contentWidth,
    actualContentHeight: contentHeight,
    expanded: false,
    erasable: false,
    nodeLink: '',
    nodeStyle,
    nodeStyleInfo: nodeStyle,
  }
}

/**
 * Stands for a covered node by its id alone, so the sizes are 0. It is passed straight to map,
 * which also hands over the index: a second parameter added here would receive that.
 */
export function buildSummaryRef(nodeId: string): SummaryRef {
  return {
    _type: 'Node',
    nodeId,
    contents: [],
    contentWidth: 0,
    contentHeight: 0,
    actualContentWidth: 0,
    actualContentHeight: 0,
    expanded: false,
    erasable: false,
  }
}

/** The points are those of the curve. A line that ends freely has one relational id. */
export function buildRelationNode(points: readonly Point[], relationals: string[]): RelationNode {
  // The label is built as an ordinary node; below, _type has to follow the spread, or the label
  // would keep the type "Node".
  const label = buildTopicNode({ x: 0, y: 0 }, TopicLevelStyle.summary, defaultSkin, '联系')
  return {
    _type: 'RelationNode',
    relationBranch: { _type: 'RelationBranch', points: points.map(({ x, y }) => buildPoint(x, y)) },
    nodeSaveInfo: { ...label, _type: 'NodeSaveInfo' },
    relationals,
  }
}

/** A new map in the middle of the slide, with its root selected. */
export function topicCreator(mindType: MindType): SaveRecord {
  // A type without an entry in starts gives a map with no branches and an undefined branchType
  // instead of an error.
  const { branchType, places = [] } = starts[mindType] ?? {}
  const { width, height } = serviceAccessor.slideService.getSize()
  const { contentWidth, contentHeight } = getTopicLevelStyle(TopicLevelStyle.level0)
  // One id serves as element id, relational id and selected node. A copy can get another element
  // id, while relation lines go on naming the root by its relationalId.
  const id = uuid()
  // A fishbone starts with two nodes above the spine (y -90) and two below (y 90). A brain map has
  // x 90 for all four, so its branches all start at the right.
  const children = places.map(([x, y]) => buildTopicNode({ x, y }))
  // Text sizes are kept by node id: four branches and the root give five entries.
  const sizes = children.map(({ nodeId }) => [nodeId, textSizeOf(TopicLevelStyle.level1)])
  return {
    ...ElementSaveInfoCreator({ id, x: width / 2, y: height / 2, width: 100, height: 100 }),
    _type: 'Topic',
    relationalId: id,
    selectNodes: [id],
    textSizeMap: { ...Object.fromEntries(sizes), [id]: textSizeOf(TopicLevelStyle.level0) },
    animations: [],
    contents: [],
    children,
    contentWidth,
    contentHeight,
    erasable: false,
    expandBehavior: ExpandBehavior.ByLevel,
    skin: defaultSkin,
    skinInfo: topicSkinOf(defaultPreset, 'SkinInfo'),
    title: titleOf('中心主题', TopicLevelStyle.level0),
    type: mindType,
    summarizeNodes: [],
    relationNodes: [],
    branchType,
    nodeStyle: buildNodeStyle(),
    nodeStyleInfo: { ...buildNodeStyle(), _type: 'NodeStyleInfo' },
  }
}
