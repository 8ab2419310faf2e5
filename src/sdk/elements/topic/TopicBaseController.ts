import { cloneDeep, isEqual, omit, pick } from 'lodash-es'
import { recordStep } from '../../editing/history/recordStep'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { AFTER_UNDO_REDO } from '../../kernel/ids/IHistoryService'
import { os } from '../../kernel/utils/os'
import { generatePathString, getElementRectAfterRotate } from '../../kernel/utils/rectangles'
import { CtrlElement, type ElementEditableProperty } from '../../model/CtrlElement'
import { memoizeByFields } from '../../model/memoizeByFields'
import type { Point, PositionInfo, Rect, Size } from '../../model/PositionInfo'
import type { SaveRecord } from '../../model/SaveRecord'
import {
  formatTextEditableProperty,
  getEditParams,
  type TextPropertyChange,
} from '../../text-layer/formatting/TextEditableProperty'
import type { RichText } from '../../text-layer/RichText'
import { textEditorManager } from '../../text-layer/textEditorManager'
import type { CtrlMedia } from '../media/CtrlMedia'
import { boxAt, boxPaths, type TopicBox } from './editing/boxPaths'
import { TopicTree, type TopicMap } from './editing/TopicTree'
import { buildTopicLayout, layoutOfType } from './layout/buildTopicLayout'
import type { BoxedNode, LaidOutNode } from './layout/LaidOutNode'
import { MindLayoutBase } from './layout/MindLayoutBase'
import { hasPlace, type NodeBox } from './lines/paths'
import { nodeBorderWidth, nodePaddingY } from './nodeBox'
import { nodeEditorId } from './nodeEditorId'
import { ExpandBehavior, MindType, nodeMediaTypes } from './records/topicRecords'
import { drawnCurve } from './relations/drawnCurve'
import { relationLabelBox, relationLineBox } from './relations/relationBoxes'
import { nodeRect, pointInRect } from './relations/relationGeometry'
import { topicEvents } from './topicEvents'
import type { TopicData } from './TopicModel'

type Manager = typeof textEditorManager

const FOCUS_DELAY_MS = 100
/** How far beside a node the pointer still finds it. */
const HIT_MARGIN = 12
const EXPANDED_AUDIO_WIDTH = 395

/** Every field that places or lines depend on. */
const drawnFields = [
  'id',
  'relationalId',
  'type',
  'title',
  'contents',
  'contentWidth',
  'contentHeight',
  'erasable',
  'nodeLink',
  'nodeStyle',
  'nodeStyleInfo',
  'isSubHide',
  'branchType',
  'skin',
  'orderChildren',
  'summarizeNodes',
  'relationNodes',
] satisfies (keyof TopicMap)[]

/**
 * The boxes of a mind map: where they are, which are selected, and what is written in them. A box is a node of the tree,
 * the root among them, a summary or the label of a relation line; all are named by node ids.
 *
 * Views draw `getLayout()`, which never needs to be told of anything, and tell the controller what only the page knows:
 *   size  `setNodeSizes(sizes)` whenever boxes have been measured
 *   text  `<EditableText editorId={topic.textEditorIdOf(nodeId)} onEdit={() => topic.updateNodeText(nodeId)} />`; undo and
 *         newer versions reach the text through its props
 */
export class TopicBaseController extends CtrlElement<TopicData> {
  private focusTimer?: ReturnType<typeof setTimeout>

  constructor(init: { slideId: string; data: TopicData }) {
    super(init)
    const { data } = this
    data.set('ctrlDelete', !this.isPlay())
    data.set('textSizeMap', { ...this.getStoredSizes(), ...data.get('textSizeMap') })
    this.initData()
    data.onInitDataUpdate(() => this.initData())
  }

  private getStoredSizes(): Record<string, Size> {
    const boxes = this.getBoxes().map(([id, { contentWidth: width, contentHeight: height }]) => [id, { width, height }])
    return Object.fromEntries(boxes)
  }

  /** Shows the branches that were read or created, in the order of their stored places. */
  private initData() {
    for (const [, { contents }] of this.getBoxes()) this.registerMedia(contents)
    const root = { children: this.data.get('children') }
    layoutOfType(this.getMindType()).initSort(root)
    this.data.set('orderChildren', root.children, { UNSAFE_STATE_REVERSIBLE: false })
    const selected = this.getSelectedIds().filter((nodeId) => this.getBox(nodeId))
    this.data.set('selectNodes', selected, { UNSAFE_STATE_REVERSIBLE: false })
  }

  /** Media are elements without a slide. */
  protected registerMedia(contents: readonly SaveRecord[]) {
    const { modelService: models } = serviceAccessor
    for (const medium of contents) {
      const { _type: type = '', id, playPoints } = medium
      if (!id || !nodeMediaTypes.includes(type) || models.createModelByData(id, medium)) continue
      const controller = models.getModelSync(id)?.ctrlElement as Partial<CtrlMedia> | undefined
      if (playPoints) controller?.setPlayPoints?.(playPoints, false)
    }
  }

  /** Boxes that are shown keep the sizes that they have here until their new texts have been measured. */
  updateInitData(record: SaveRecord) {
    const copy = cloneDeep(record)
    const map = { ...copy, width: 0, height: 0, orderChildren: copy.children } as unknown as TopicMap
    const textSizeMap = this.data.get('textSizeMap')
    for (const [nodeId, path] of boxPaths(map, map.id)) {
      const box = boxAt(map, path)
      textSizeMap[nodeId] = { width: box.contentWidth, height: box.contentHeight }
      Object.assign(box, pick(this.getBox(nodeId), ['contentWidth', 'contentHeight']))
    }
    this.data.set('textSizeMap', textSizeMap)
    super.updateInitData(map)
  }

  // What kind of map it is

  isPlay(): boolean {
    return !serviceAccessor.configService.isEditMode()
  }

  getMindType(): MindType {
    return this.data.getIn('type')
  }

  isMindMap(): boolean {
    return this.getMindType() === MindType.BrainMap
  }

  isOrgMap(): boolean {
    return this.getMindType() === MindType.Organization
  }

  isFishMap(): boolean {
    return this.getMindType() === MindType.Fishbone
  }

  isExpandByNode(): boolean {
    return this.data.getIn('expandBehavior') === ExpandBehavior.ByNode
  }

  /** A fishbone has no room for summaries. */
  isCanTransformToFishBone(): boolean {
    return this.data.getIn('summarizeNodes').length === 0
  }

  // Ids

  /** The root is the element itself. */
  get rootId(): string {
    return this.data.getIn('id')
  }

  isRoot(nodeId: string): boolean {
    return nodeId === this.rootId
  }

  /** The name by which relation lines know the node. */
  getRelationalIdByNodeId(nodeId: string): string {
    return this.isRoot(nodeId) ? this.data.getIn('relationalId') : nodeId
  }

  getNodeIdByRelationalId(relationalId: string): string {
    return relationalId === this.data.getIn('relationalId') ? this.rootId : relationalId
  }

  // Boxes as the map holds them

  protected get tree(): TopicTree {
    return new TopicTree(this.data.stateData, this.rootId)
  }

  /** Labels of relation lines, the root, the tree level by level, and summaries. */
  private getBoxes(): [nodeId: string, box: TopicBox][] {
    const { stateData } = this.data
    return [...boxPaths(stateData, this.rootId)].map(([nodeId, path]) => [nodeId, boxAt(stateData, path)])
  }

  getBox(nodeId: string): TopicBox | undefined {
    const path = boxPaths(this.data.stateData, this.rootId).get(nodeId)
    return path && boxAt(this.data.stateData, path)
  }

  /** Ids that name no box are passed over. */
  protected editBoxes(nodeIds: readonly string[], change: (box: TopicBox, nodeId: string) => void) {
    const paths = boxPaths(this.data.stateData, this.rootId)
    this.data.edit((map) => {
      for (const nodeId of nodeIds) {
        const path = paths.get(nodeId)
        if (path) change(boxAt(map, path), nodeId)
      }
    })
  }

  /** Opens no undo step of its own. */
  updateNodeInfo(nodeId: string, fields: Partial<TopicBox>) {
    this.editBoxes([nodeId], (box) => setBoxFields(box, fields))
  }

  /** For what the page has measured. Give all at once: the map is laid out and drawn again for each call. */
  setNodeSizes(sizes: ReadonlyMap<string, Size>) {
    const boxes = new Map(this.getBoxes())
    const changed = [...sizes.keys()].filter((nodeId) => {
      const { width, height } = sizes.get(nodeId)!
      const box = boxes.get(nodeId)
      return box && (box.contentWidth !== width || box.contentHeight !== height)
    })
    if (changed.length === 0) return
    this.editBoxes(changed, (box, nodeId) => {
      const { width, height } = sizes.get(nodeId)!
      setBoxFields(box, { contentWidth: width, contentHeight: height })
    })
  }

  setNodeSize(nodeId: string, size: Size) {
    this.setNodeSizes(new Map([[nodeId, size]]))
  }

  // Boxes as they are drawn. All places are from the centre of the root.

  /** The views draw it, and all operations go by it. It is worked out again when something has changed. */
  @memoizeByFields(drawnFields)
  getLayout() {
    const layout = buildTopicLayout({ data: this.data })
    const { nodeList, summarizeNodes } = layout
    const allRelations = this.data.getIn('relationNodes')
    const labels = allRelations.map(({ nodeSaveInfo }) => nodeSaveInfo)
    const allNodes: BoxedNode[] = [...nodeList, ...summarizeNodes, ...labels]
    const boxes = new Map(allNodes.map((node) => [node.nodeId, node]))
    const boxOf = (relationalId: string) => rectOf(boxes.get(this.getNodeIdByRelationalId(relationalId)))
    /** The lines whose ends are shown, as they run now. */
    const relations = allRelations
      .filter(({ relationals }) => relationals.every(boxOf))
      .map(({ relationBranch, relationals, nodeSaveInfo }) => ({
        relationals,
        nodeSaveInfo,
        curve: drawnCurve(relationBranch.points, ...relationals.map(boxOf)),
      }))
    const lineBoxes = relations.flatMap((relation) => [relationLineBox(relation), relationLabelBox(relation)])
    const mindInfo = MindLayoutBase.getBoundingRect(nodeList, summarizeNodes, lineBoxes)
    this.data.merge({ nodeIdMap: boxes, mindInfo })
    return { ...layout, boxes, relations, mindInfo }
  }

  getRootNode(): LaidOutNode {
    return this.getLayout().nodeList[0]
  }

  /** Hidden nodes of the tree are not found, summaries and labels always are. */
  getNodeById(nodeId: string): BoxedNode | undefined {
    return this.getLayout().boxes.get(nodeId)
  }

  /** Only nodes of the tree that are shown. */
  protected getTreeNode(nodeId: string): LaidOutNode | undefined {
    return this.getLayout().nodeList.find((node) => node.nodeId === nodeId)
  }

  /** Of a node or summary that is shown. Labels of relation lines have no place of their own. */
  getNodeRect(nodeId: string): Rect | undefined {
    return rectOf(this.getNodeById(nodeId))
  }

  checkNodeIsShow(nodeId: string): boolean {
    return this.getNodeRect(nodeId) !== undefined
  }

  /** The box around everything that is drawn. */
  getMindInfo(): Rect {
    return this.getLayout().mindInfo
  }

  /** The element itself is a point, about which the map is turned. */
  getBoundingRect({ x, y, rotation }: PositionInfo = this.getPositionInfo()): Rect {
    const { x: left, y: top, width, height } = this.getMindInfo()
    const rotateOrigin = { x: -left / width, y: -top / height }
    return getElementRectAfterRotate({ x: x + left, y: y + top, width, height, rotation, rotateOrigin })
  }

  getSelfPath({ x = 0, y = 0 }: Partial<Rect>): string {
    const { nodeList, summarizeNodes, relations } = this.getLayout()
    const pathOf = ({ left, top, contentWidth, contentHeight }: NodeBox, margin: number) =>
      generatePathString({
        x: x + left - margin,
        y: y + top - margin,
        width: contentWidth + 2 * margin,
        height: contentHeight + 2 * margin,
      })
    return [
      ...[...nodeList, ...summarizeNodes.filter(hasPlace)].map((node) => pathOf(node, HIT_MARGIN)),
      ...relations.map((relation) => pathOf(relationLabelBox(relation), 0)),
    ].join(' ')
  }

  // Selection

  getSelectedIds(): string[] {
    return this.data.get('selectNodes')
  }

  /** Tells of it also when the same nodes were selected before. A single node gets the keyboard. */
  setSelectNodes(nodeIds: string[]) {
    if (!isEqual(nodeIds, this.getSelectedIds())) this.data.set('selectNodes', nodeIds)
    if (nodeIds.length === 1) this.focusEditor(nodeIds[0])
    if (this.elementIsSelected() && !this.isMultipleSelected()) topicEvents.nodeSelectChange.fire([this.data.getId()])
  }

  /** The node for which a context menu opens. */
  setMenuNode(nodeId: string) {
    if (!this.getSelectedIds().includes(nodeId)) this.setSelectNodes([nodeId])
  }

  selectRootNode() {
    this.setSelectNodes([this.rootId])
  }

  hasSelectRootNode(): boolean {
    return this.getSelectedIds().includes(this.rootId)
  }

  hasSelectedSummaryNode(): boolean {
    return this.data.getIn('summarizeNodes').some(({ nodeId }) => this.getSelectedIds().includes(nodeId))
  }

  hasSelectedRelationNode(): boolean {
    return this.getSelectedIdExcludeRelation().length < this.getSelectedIds().length
  }

  getSelectedIdExcludeRelation(): string[] {
    const labelIds = this.data.getIn('relationNodes').map(({ nodeSaveInfo }) => nodeSaveInfo.nodeId)
    return this.getSelectedIds().filter((nodeId) => !labelIds.includes(nodeId))
  }

  /** Whether the map itself is selected on the slide. */
  elementIsSelected(): boolean {
    return serviceAccessor.selectionService.getSelectedElementIds().includes(this.data.getId())
  }

  isMultipleSelected(): boolean {
    return serviceAccessor.selectionService.getSelectedElementIds().length > 1
  }

  selectedSelfTopic() {
    serviceAccessor.selectionService.setSelectedElementIds([this.data.getId()])
  }

  /** The node under the end of a relation line that is being dragged. */
  setCurrentHoverNodeId(nodeId = '') {
    if (nodeId !== this.data.getIn('currentHoverNodeId')) this.data.set('currentHoverNodeId', nodeId)
  }

  // Texts

  textEditorIdOf(nodeId: string): string {
    return nodeEditorId(this.data.getId(), nodeId)
  }

  private getTextEditor(nodeId: string) {
    return textEditorManager.getTextEditor(this.textEditorIdOf(nodeId))
  }

  /** Of the selected nodes. */
  getTextEditorIds(): string[] {
    return this.getSelectedIds().map((nodeId) => this.textEditorIdOf(nodeId))
  }

  getIsEditing(nodeId: string): boolean {
    return this.getTextEditor(nodeId)?.IsEditable ?? false
  }

  /** Waits for the view of a new node. */
  focusEditor(nodeId: string) {
    clearTimeout(this.focusTimer)
    this.focusTimer = setTimeout(() => {
      this.endTextEditing(nodeId)
      // The user may have begun to type elsewhere, such as a new name for a medium.
      if (!document.activeElement?.matches('input')) this.getTextEditor(nodeId)?.Focus()
    }, FOCUS_DELAY_MS)
  }

  /** In all nodes but the given one. */
  endTextEditing(exceptNodeId?: string) {
    for (const [nodeId] of this.getBoxes()) {
      const editor = nodeId === exceptNodeId ? undefined : this.getTextEditor(nodeId)
      if (!editor) continue
      editor.IsEditable = false
      editor.DocumentManager.ClearSelection()
    }
  }

  /** With the caret under the pointer, if any. */
  enterEdit(event?: MouseEvent | TouchEvent) {
    const editor = this.getFirstSelectedEditor()
    if (!editor) return
    editor.IsEditable = true
    if (event) editor.setCaretOffsetBaseOnMousePos(event)
  }

  exitEdit() {
    const editor = this.getFirstSelectedEditor()
    if (editor) editor.IsEditable = false
  }

  private getFirstSelectedEditor() {
    const [nodeId] = this.getSelectedIds()
    return nodeId === undefined ? undefined : this.getTextEditor(nodeId)
  }

  /** Stores what has been written on the node. */
  updateNodeText(nodeId: string) {
    const editor = this.getTextEditor(nodeId)
    if (!editor) return
    const title = editor.GetBusinessRichText()
    this.editBoxes([nodeId], (box) => (box.title = title))
    if (!editor.DocumentSize) return
    const { Width: width, Height } = editor.DocumentSize
    const room = 2 * (nodePaddingY + nodeBorderWidth) + (this.isRoot(nodeId) ? 2 * nodePaddingY : 0)
    const textSizeMap = { ...this.data.getIn('textSizeMap'), [nodeId]: { width, height: Height + room } }
    this.data.set('textSizeMap', textSizeMap)
  }

  /** The selected boxes, or all when none is selected. */
  private getTargetIds(): string[] {
    const selected = this.getSelectedIds()
    return selected.length > 0 ? selected : this.getBoxes().map(([nodeId]) => nodeId)
  }

  getCurrentRichText(): RichText[] {
    return this.getTargetIds().flatMap((nodeId) => this.getBox(nodeId)?.title ?? [])
  }

  /** In the order of `getCurrentRichText`. */
  setRichText(texts: readonly RichText[]) {
    const rest = [...texts]
    this.editBoxes(this.getTargetIds(), (box) => {
      if (box.title && rest.length > 0) box.title = rest.shift()
    })
  }

  /** False leaves the paste to the slide. */
  customPaste(items: Parameters<Manager['tryToPasteInnerRichText']>[1]): boolean {
    const editorIds = this.getTextEditorIds()
    return editorIds.length > 0 && editorIds.every((id) => textEditorManager.tryToPasteInnerRichText(id, items))
  }

  applyTextFormatePainterProperty(property: Parameters<Manager['applyFormatPainter']>[1]) {
    this.formatSelected((id) => textEditorManager.applyFormatPainter(id, property))
  }

  clearTextFormat() {
    this.formatSelected((id) => textEditorManager.reset(id))
  }

  addShadow(type?: Parameters<Manager['addShadow']>[1]) {
    this.formatSelected((id) => textEditorManager.addShadow(id, type))
  }

  addReflection(type?: Parameters<Manager['addReflection']>[1]) {
    this.formatSelected((id) => textEditorManager.addReflection(id, type))
  }

  modifyShadow(change: Parameters<Manager['modifyShadow']>[1]) {
    this.formatSelected((id) => textEditorManager.modifyShadow(id, change))
  }

  private formatSelected(format: (editorId: string) => void) {
    recordStep(() => this.getTextEditorIds().forEach(format))
  }

  getEditingEditableProperty() {
    const [editorId] = this.getTextEditorIds()
    return formatTextEditableProperty(editorId ? textEditorManager.getEditingEditableProperty(editorId) : undefined)
  }

  setEditingEditableProperty(properties: TextPropertyChange) {
    const changes = getEditParams(properties)
    if (Object.keys(changes).length === 0) return
    for (const nodeId of this.getTargetIds())
      textEditorManager.setEditingEditableProperty(this.textEditorIdOf(nodeId), changes)
  }

  // What the slide and its panels ask

  getEditableProperty() {
    const { x: offsetX, y: offsetY } = this.getMindInfo()
    const nodeIds = this.getSelectedIds()
    return {
      ...super.getEditableProperty(),
      ...this.getEditingEditableProperty(),
      offsetX,
      offsetY,
      ...pick(this.getBoundingRect(), ['width', 'height']),
      ...this.data.getSome(['expandBehavior', 'type', 'branchType']),
      skinType: this.data.getIn('skin').skinType,
      hasSelectRoot: this.hasSelectRootNode(),
      hasSelectedSummaryNode: this.hasSelectedSummaryNode(),
      hasSelectedMultiple: nodeIds.length > 1,
      hasSelectedRelationNode: this.hasSelectedRelationNode(),
      isCreatingRelationNode: this.isCreatingRelationNode(),
      justSelectedRelation: this.getSelectedIdExcludeRelation().length === 0,
      nodeIds,
      selectNodes: nodeIds.map((nodeId) => pick(this.getNodeById(nodeId), ['left', 'top', 'level'])),
    }
  }

  setEditableProperty(properties: ElementEditableProperty & TextPropertyChange) {
    // The size that panels see is that of the drawn map, which follows its texts.
    const marker = super.setEditableProperty(omit(properties, ['width', 'height']))
    this.setEditingEditableProperty(properties)
    return marker
  }

  /** Dragging a node moves it within the map, and only the root takes the map along. */
  canMove(event?: Event): boolean {
    if (this.isCreatingRelationNode()) return false
    if (!event || (this.elementIsSelected() && this.isMultipleSelected())) return true
    return event.composedPath().some((place) => (place as Partial<HTMLElement>).dataset?.id === this.rootId)
  }

  /** The selection has changed with the map. */
  [AFTER_UNDO_REDO]() {
    this.setSelectNodes(this.elementIsSelected() ? this.getSelectedIds() : [])
  }

  // Relation lines

  private relationStartId?: string

  /** The node from which the user is drawing a relation line. */
  getRelationStart(): string | undefined {
    return this.relationStartId
  }

  isCreatingRelationNode(): boolean {
    return this.relationStartId !== undefined
  }

  /** Of the pointer, from the centre of the root. */
  pointInMap(event: MouseEvent): Point {
    const { x, y } = serviceAccessor.slideService.getEventPointInSlide(event)
    const origin = this.getPositionInfo()
    return { x: x - origin.x, y: y - origin.y }
  }

  /** In map order the last node whose box holds the point. */
  getNodeIdByPoint(point: Point): string | undefined {
    const { nodeList, summarizeNodes } = this.getLayout()
    return [...nodeList, ...summarizeNodes].findLast((node) => hasPlace(node) && pointInRect(nodeRect(node), point))
      ?.nodeId
  }

  /** Without a node the drawing ends. */
  setRelationStart(nodeId?: string) {
    this.relationStartId = nodeId
    topicEvents.relationCreating.fire({ elementId: this.data.getId(), isDrag: nodeId !== undefined })
  }

  // Media

  /** Over the slide, beginning with the one at the index. */
  previewContent(media: readonly SaveRecord[], index = 0) {
    if (os.isMobile) this.widenFirstAudio(media)
    // The preview gives the records places of its own.
    serviceAccessor.stageService.previewElementInHiddenSlide(cloneDeep([...media]), index)
  }

  private widenFirstAudio(media: readonly SaveRecord[]) {
    const audio = media.find(({ _type }) => _type === 'Audio')
    if (audio)
      serviceAccessor.modelService.getModelSync(audio.id!)?.data.merge({ expanded: true, width: EXPANDED_AUDIO_WIDTH })
  }
}

function setBoxFields(box: TopicBox, fields: Partial<TopicBox>) {
  Object.assign(box, fields)
  // All but the root hold a second copy of their size.
  if (!('actualContentWidth' in box)) return
  const { contentWidth, contentHeight } = box
  Object.assign(box, { actualContentWidth: contentWidth, actualContentHeight: contentHeight })
}

function rectOf(node?: Partial<NodeBox>): Rect | undefined {
  return node && hasPlace(node) ? nodeRect(node) : undefined
}
