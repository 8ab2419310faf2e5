import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData, type ElementFields } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType, freshDefault } from '../../model/fieldType'
import type { FieldPath, FieldsOf } from '../../model/ModelData'
import type { Rect, Size } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { textEditorManager } from '../../text-layer/textEditorManager'
import type { RichText } from '../../text-layer/RichText'
import { TopicTree } from './editing/TopicTree'
import { layoutOfType } from './layout/buildTopicLayout'
import { inStoredOrder } from './layout/inStoredOrder'
import { keepHiddenOrder } from './layout/keepHiddenOrder'
import type { BoxedNode } from './layout/LaidOutNode'
import { nodeEditorId } from './nodeEditorId'
import type { SharedNodeIds } from './records/sharedNodeIds'
import {
  nodeMediaTypes,
  type BranchType,
  type ExpandBehavior,
  type MindType,
  type NodeStyle,
  type RelationNode,
  type SummaryNode,
  type TopicNode,
  type TopicSkin,
} from './records/topicRecords'
import { TopicController } from './TopicController'
import { TopicNodeHyperlink } from './TopicNodeHyperlink'

const { saveInfo, session } = EFieldType

class TopicState {
  /** Text of the root, which is the element itself. */
  @fieldType(saveInfo) static title: RichText | null
  @fieldType(saveInfo) static type: MindType
  @fieldType(saveInfo) static skin: TopicSkin
  /** The same as `skin`. */
  @fieldType(saveInfo) static skinInfo: TopicSkin
  /** Media of the root. */
  @fieldType(saveInfo) static contents: SaveRecord[]
  /** Hyperlink of the root. */
  @fieldType(saveInfo) static nodeLink: string | undefined
  @fieldType(saveInfo) static relationNodes: RelationNode[]
  /** Names the root in relation lines. Unlike `id` it stays when the map is copied. */
  @fieldType(saveInfo) static relationalId: string
  @fieldType(saveInfo) static summarizeNodes: SummaryNode[]
  /** Box of the root. */
  @fieldType(saveInfo) static contentWidth: number
  @fieldType(saveInfo) static contentHeight: number
  @fieldType(saveInfo) static expandBehavior: ExpandBehavior | undefined
  @fieldType(saveInfo) static expanded: boolean | undefined
  @fieldType(saveInfo) static rightSubHide: boolean | undefined
  @fieldType(saveInfo) static isSymmetry: boolean | undefined
  /** Whether a mask covers the root. */
  @fieldType(saveInfo) static erasable: boolean | undefined
  @fieldType(saveInfo) static nodeStyle: NodeStyle | undefined
  @fieldType(saveInfo) static nodeStyleInfo: NodeStyle | undefined
  @fieldType(saveInfo) static branchType: BranchType | undefined
  @fieldType(saveInfo) static isSubHide: boolean | undefined
  /** Raised to have the map drawn again. */
  @fieldType(session) static forceUpdate = 0
  /** Ids of nodes, summaries and labels. The element's `id` is the root's. */
  @fieldType(session) static selectNodes: string[] = freshDefault(() => [])
  /** The first-level nodes that are drawn and edited. */
  @fieldType(session) static orderChildren: TopicNode[] = freshDefault(() => [])
  @fieldType(session) static ctrlBorder = false
  @fieldType(session) static currentHoverNodeId = ''
}

class TopicAttributes {
  /** The first-level nodes as they were read or created. */
  @fieldType(saveInfo) static children: TopicNode[]
  @fieldType(saveInfo) static _sharedNodeIds: SharedNodeIds | undefined
  @fieldType(session) static ctrlPinch = false
  @fieldType(session) static ctrlRotate = false
  @fieldType(session) static ctrlToTop = false
  @fieldType(session) static ctrlCanClone = false
  @fieldType(session) static ctrlDelete = false
  @fieldType(session) static ctrlLock = false
  static canGroup = false
  @fieldType(session) static ctrlCanAddElementMask = false
  /** The nodes of the last layout by id. */
  @fieldType(session) static nodeIdMap: Map<string, BoxedNode> = freshDefault(() => new Map())
  /** By node id, as measured from the node's text. */
  @fieldType(session) static textSizeMap: Record<string, Size | undefined> = freshDefault(() => ({}))
  /** Box around the last layout, from the centre of the root, which it always contains. */
  @fieldType(session) static mindInfo: Rect = freshDefault(() => ({ x: 0, y: 0, width: 0, height: 0 }))
}

export type TopicFields = FieldsOf<typeof TopicState> & FieldsOf<typeof TopicAttributes>

/**
 * A map lies where its root has its centre, and has no size of its own: what it covers is `mindInfo`. Callers get copies
 * of all fields, which they may change and then `set`. Only texts and the last layout are shared.
 */
export class TopicData extends ElementData<TopicFields> {
  static StateField: object = TopicState
  static AttributeField: object = TopicAttributes

  constructor(initData: SaveRecord, id?: string) {
    const ctrlToTop = serviceAccessor.configService.isEditMode()
    super({ ...initData, orderChildren: initData.children, ctrlToTop, width: 0, height: 0 }, id)
  }

  get<Key extends keyof (ElementFields & TopicFields) & string>(key: Key): (ElementFields & TopicFields)[Key]
  get(path: FieldPath): any
  get(path: FieldPath): unknown {
    return copyOf(this.getIn(path))
  }

  /** `isCopy` leaves the sizes that nodes have on the slide as they are. */
  toSaveInfo(isCopy = false): SaveRecord {
    const record = super.toSaveInfo()
    const { width, height } = this.getIn('mindInfo')
    const rootSize = isCopy ? undefined : this.getIn('textSizeMap')[this.getIn('id')]
    const children = this.get('orderChildren').map((node) => this.updateLocation(node, isCopy))
    const drawn = this.getIn('nodeIdMap')
    const tree = new TopicTree({ ...this.stateData, orderChildren: children }, this.getIn('id'))
    const isHidden = ({ nodeId }: TopicNode) => drawn.get(nodeId)?.left === undefined
    const layout = layoutOfType(this.getIn('type'))
    keepHiddenOrder(tree, layout, isHidden)
    return {
      ...record,
      ...(rootSize && { contentWidth: rootSize.width, contentHeight: rootSize.height }),
      children: inStoredOrder(tree, layout, this.getIn('children')),
      relationNodes: this.get('relationNodes').map((relation) => withActualSize(relation)),
      width,
      height,
      // Masks lie on the nodes.
      hasMask: false,
    }
  }

  /** Takes the layout over into the stored node, in place. Hidden branches stay where they were. */
  updateLocation(node: TopicNode, isCopy = false): TopicNode {
    const laidOut = this.getIn('nodeIdMap').get(node.nodeId)
    if (laidOut?.left === undefined || laidOut.top === undefined) return node
    node.location = { _type: 'Point', x: laidOut.left, y: laidOut.top }
    if (!isCopy) {
      const textSize = this.getIn('textSizeMap')[node.nodeId]
      node.actualContentWidth = node.contentWidth = textSize?.width ?? node.contentWidth
      node.actualContentHeight = node.contentHeight = textSize?.height ?? node.contentHeight
    }
    for (const child of node.children) this.updateLocation(child, isCopy)
    for (const content of node.contents) takePlayPoints(content)
    return node
  }

  /** The selected text while a node is being written on, otherwise the whole map. */
  getCopyData(): SaveRecord {
    const editorIds = this.getIn('selectNodes').map((nodeId) => nodeEditorId(this.getId(), nodeId))
    const editedId = editorIds.find((id) => textEditorManager.isTextEditable(id))
    const selectedText = editedId && textEditorManager.getSelectedInnerRichText(editedId)
    return selectedText || this.getCloneData()
  }

  getCloneData(): SaveRecord {
    return { ...this.toSaveInfo(true), mindInfo: this.get('mindInfo') }
  }
}

export class TopicModel extends ElementModel<TopicData, TopicController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: TopicData })
    this.ctrlElement = new TopicController({ slideId: init.initData.slideId, data: this.data })
    this.integrationMap = { hyperlink: new TopicNodeHyperlink(this) }
  }
}

/** Nobody changes a text in place, and a large map has too many of them to copy at every key. */
const isShared = (value: object) => value instanceof Map || (value as SaveRecord)._type === 'RichText'

function copyOf(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(copyOf)
  if (typeof value !== 'object' || value === null || isShared(value)) return value
  const copy: Record<string, unknown> = { ...value }
  for (const key in copy) copy[key] = copyOf(copy[key])
  return copy
}

function withActualSize(relation: RelationNode): RelationNode {
  const { contentWidth, contentHeight } = relation.nodeSaveInfo
  const nodeSaveInfo = {
    ...relation.nodeSaveInfo,
    actualContentWidth: contentWidth,
    actualContentHeight: contentHeight,
  }
  return { ...relation, nodeSaveInfo }
}

/** Each medium has a model of its own, where moments are marked while it plays. */
function takePlayPoints(content: SaveRecord) {
  const models = serviceAccessor.modelService
  const { _type: type = '', id = '' } = content
  if (!nodeMediaTypes.includes(type) || !models.isModelExist(id)) return
  const playPoints = models.getModelSync(id)?.data.get('playPoints')
  if (playPoints) content.playPoints = playPoints
}
