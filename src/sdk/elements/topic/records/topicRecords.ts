import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ColorBrush } from '../../../model/brushes'
import type { StoredPoint } from '../../../model/ElementData'
import type { RichText } from '../../../text-layer/RichText'

/** Which layout draws the map. */
export enum MindType {
  BrainMap = 'MindMap',
  Fishbone = 'FishBoneMap',
  Organization = 'Organization',
}

/** How collapsed branches open while playing. */
export enum ExpandBehavior {
  ByLevel = 'ByLevel',
  ByNode = 'ByNode',
}

export enum NodeDirection {
  top = 'top',
  bottom = 'bottom',
  left = 'left',
  right = 'right',
}

export enum BranchType {
  Ellipse = 'Ellipse',
  Brace = 'Brace',
  PolyLineWithRadius = 'PolyLineWithRadius',
  StraightLine = 'StraightLine',
  BiasWithRadius = 'BiasWithRadius',
  None = 'None',
}

export enum SkinType {
  BlueSkin = 'BlueSkin',
  WhiteSkin = 'WhiteSkin',
  RedSkin = 'RedSkin',
  OrangeSkin = 'OrangeSkin',
  PurpleSkin = 'PurpleSkin',
  GraySkin = 'GraySkin',
  TransparentSkin = 'TransparentSkin',
  UnderlineSkin = 'UnderlineSkin',
}

/** Where dropped or moved nodes go, seen from another node. */
export enum NodeDropType {
  child = 'child',
  beforeSibling = 'beforeSibling',
  afterSibling = 'afterSibling',
}

/** What can be hung on a node. */
export const nodeMediaTypes = ['Picture', 'Audio', 'Video']

export interface NodeStyle {
  _type: 'NodeStyle' | 'NodeStyleInfo'
  fill?: ColorBrush
  stroke?: ColorBrush
}

/** The sizes that a node is stored with. */
export interface NodeSizes {
  contentWidth: number
  contentHeight: number
  /** A summary's box. Of other nodes a second copy. */
  actualContentWidth: number
  actualContentHeight: number
}

/** What can be written on and hung on a box of the map. */
export interface NodeContent {
  nodeId: string
  title?: RichText | null
  /** Pictures, sounds and videos. */
  contents: SaveRecord[]
  /** Empty or missing: none. */
  nodeLink?: string
  /** Covered by a mask. */
  erasable?: boolean
  nodeStyle?: NodeStyle
  /** Stands in where `nodeStyle` lacks a colour. */
  nodeStyleInfo?: NodeStyle
}

/** A node of the tree below the root, or the label of a relation line. The root is the element itself. */
export interface TopicNode extends NodeContent, NodeSizes {
  _type: 'Node' | 'NodeSaveInfo'
  /** In the order of the siblings. */
  children: TopicNode[]
  /** Whether the node is shown under its parent. A collapsed node is one whose children all aren't. */
  expanded: boolean
  isSubHide?: boolean
  /**
   * The box's top left corner from the centre of the root, when the map was saved. The sign of `x` tells the side of a
   * mind map's first-level node, that of `y` the side of a fishbone's bone.
   */
  location?: StoredPoint
  parentRootPoint?: StoredPoint
}

/** Names a node that a summary covers. */
export interface SummaryRef extends NodeSizes {
  _type: 'Node'
  nodeId: string
  contents: SaveRecord[]
  expanded: boolean
  erasable: boolean
}

/** A conclusion from a run of adjacent siblings. */
export interface SummaryNode extends NodeContent, NodeSizes {
  _type: 'Node'
  /** In the order of the siblings. */
  children: SummaryRef[]
  expanded: boolean
}

/** A free line between two nodes, with a label in its middle. */
export interface RelationNode {
  _type: 'RelationNode'
  /** Start, first and second control point, and end of a cubic curve. */
  relationBranch: { _type: 'RelationBranch'; points: StoredPoint[] }
  nodeSaveInfo: TopicNode
  /** Of the start and the end: node ids, but for the root the map's `relationalId`. */
  relationals: string[]
}

/** What each colour of a skin paints. */
export const skinColors = [
  'firstLevelBranchFill',
  'firstLevelNodeFill',
  'firstLevelNodeStroke',
  'highLevelBranchFill',
  'highLevelNodeFill',
  'highLevelNodeStroke',
  'treeFill',
  'treeStroke',
] as const
export type SkinColor = (typeof skinColors)[number]

export type TopicSkin = { _type: 'Skin' | 'SkinInfo'; skinType: SkinType } & { [Color in SkinColor]?: ColorBrush }
