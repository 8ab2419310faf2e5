import { isEqual, minBy, uniq } from 'lodash-es'
import { recordStep } from '../../editing/history/recordStep'
import type { WidgetButton } from '../../editing/widgets/WidgetButton'
import type { Point } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { centerOf } from '../../kernel/utils/rectangles'
import { buildPoint, buildRelationNode, buildSummaryNode } from './create/topicCreator'
import { applySkin, nodeStyles } from './editing/applySkin'
import { changeMindType } from './editing/changeMindType'
import { runsToSummarize } from './editing/fitSummaries'
import { insertChild, insertFishBoneChild, insertParent, insertSibling } from './editing/insertNodes'
import { moveEntries, type MoveEntry } from './editing/moveEntries'
import { canDrop, dropNodes, removeBoxes, type NodeDrop } from './editing/moveNodes'
import { topicContextMenu } from './editing/topicContextMenu'
import { TopicTree } from './editing/TopicTree'
import type { LaidOutNode } from './layout/LaidOutNode'
import {
  NodeDirection,
  NodeDropType,
  ExpandBehavior,
  type BranchType,
  type MindType,
  type TopicNode,
} from './records/topicRecords'
import { initialRelationCurve, type RelationCurve } from './relations/relationGeometry'
import type { PresetSkin } from './skins/topicSkinPresets'
import { TopicBaseController } from './TopicBaseController'

const opposites: Record<NodeDirection, NodeDirection> = {
  [NodeDirection.top]: NodeDirection.bottom,
  [NodeDirection.bottom]: NodeDirection.top,
  [NodeDirection.left]: NodeDirection.right,
  [NodeDirection.right]: NodeDirection.left,
}

/** Changes the shape and the look of a mind map. What the user does with one call makes one undo step. */
export class TopicController extends TopicBaseController {
  private editTree<Result>(change: (tree: TopicTree) => Result): Result {
    let result: Result
    this.data.edit((map) => {
      result = change(new TopicTree(map, this.rootId))
    })
    return result!
  }

  getContextMenuConfiguration() {
    return topicContextMenu(this)
  }

  /** The host's delete button takes the selected node out, never the map. */
  getElementWidgetConfig(): WidgetButton[] {
    const [nodeId, ...others] = this.getSelectedIds()
    if (nodeId === undefined || others.length > 0 || this.isRoot(nodeId) || this.getIsEditing(nodeId)) return []
    const elemIds = [this.data.getId()]
    const onClick = () => serviceAccessor.commandService.executeCommand('deleteElements', { elemIds })
    return [{ key: 'delete', value: '删除', isShow: true, onClick }]
  }

  // New nodes. Each becomes the selected one.

  private insert(build: (tree: TopicTree) => string | undefined) {
    recordStep(() => {
      const nodeId = this.editTree(build)
      if (nodeId) this.setSelectNodes([nodeId])
    })
  }

  insertBefore(nodeId: string) {
    this.insert((tree) => insertSibling(tree, nodeId, 'before'))
  }

  insertAfter(nodeId: string) {
    this.insert((tree) => insertSibling(tree, nodeId, 'after'))
  }

  insertParent(nodeId: string) {
    this.insert((tree) => insertParent(tree, nodeId))
  }

  insertChild(nodeId: string, direction = NodeDirection.bottom) {
    if (this.isFishMap() && this.isRoot(nodeId)) this.insert(insertFishBoneChild)
    else this.insert((tree) => insertChild(tree, nodeId, direction))
  }

  /** Adds a node at that edge of a shown one: a child where the branch grows, a parent behind it, else a sibling. */
  insertNode(nodeId: string, direction: NodeDirection) {
    const node = this.getTreeNode(nodeId)
    if (!node?.direction) return
    const { top, left } = NodeDirection
    if (this.isFishMap() || (this.isMindMap() && this.isRoot(nodeId))) this.insertChild(nodeId, direction)
    else if (direction === node.direction) this.insertChild(nodeId, direction)
    else if (direction === opposites[node.direction]) this.insertParent(nodeId)
    else if (direction === top || direction === left) this.insertBefore(nodeId)
    else this.insertAfter(nodeId)
  }

  /** Of the tree, and the one nearest to the root. */
  private get firstSelected(): LaidOutNode | undefined {
    const selected = this.getSelectedIds()
    return this.getLayout().nodeList.find(({ nodeId }) => selected.includes(nodeId))
  }

  /** Below the node that was selected first. */
  toolInsertChild() {
    this.insertChildOf(this.getTreeNode(this.getSelectedIds()[0]))
  }

  private insertChildOf(node?: LaidOutNode) {
    if (node) this.insertChild(node.nodeId, node.direction)
  }

  topicInsertSibling() {
    const node = this.firstSelected
    if (node) this.insertAfter(node.nodeId)
  }

  topicInsertParent() {
    const node = this.firstSelected
    if (node) this.insertParent(node.nodeId)
  }

  /** Keys that a selected node takes while it isn't written on. */
  shortKey(key: string) {
    if (key === 'Backspace') this.deleteNode()
    if (key === 'Tab' || (key === 'Enter' && this.firstSelected?.level === 0)) this.insertChildOf(this.firstSelected)
    else if (key === 'Enter') this.topicInsertSibling()
  }

  // Deleting

  /** What is selected inside the map and can be seen, but never the root. */
  deleteNode() {
    const nodeIds = this.getSelectedIds().filter((nodeId) => !this.isRoot(nodeId) && this.isBoxDrawn(nodeId))
    if (this.isPlay() || nodeIds.length === 0) return
    const parents = nodeIds.flatMap((nodeId) => this.getNodeById(nodeId)?.parent ?? [])
    recordStep(() => {
      this.editTree((tree) => removeBoxes(tree, nodeIds))
      this.setSelectNodes([minBy(parents, 'level')?.nodeId ?? this.rootId])
    })
  }

  /** The map goes as a whole when its root is selected or nothing in it. */
  onDeleteElement(): boolean {
    if (this.getSelectedIds().length === 0 || this.hasSelectRootNode()) return super.onDeleteElement()
    this.deleteNode()
    return false
  }

  // Moving

  /** What moves when the node is dragged: with it the other selected ones, and all that is shown below them. */
  getDragNode(nodeId: string): string[] {
    const selected = this.getSelectedIds()
    const dragged = selected.includes(nodeId) ? selected : [nodeId]
    const withBranch = (id: string): string[] => {
      const below = (this.getNodeById(id) as Partial<LaidOutNode> | undefined)?.children ?? []
      return [id, ...below.flatMap((child) => withBranch(child.nodeId))]
    }
    return dragged.filter((id) => !this.isRoot(id)).flatMap(withBranch)
  }

  /** `point` is where the nodes were let go, from the centre of the root. */
  appendNode(nodeIds: string[], drop: NodeDrop, point: Point) {
    if (!canDrop(this.tree, nodeIds, drop)) return
    const isOwnParent = nodeIds.some((nodeId) => this.getTreeNode(nodeId)?.parent?.nodeId === drop.targetId)
    if (this.isOrgMap() && drop.type === NodeDropType.child && isOwnParent) return
    recordStep(() => {
      this.editTree((tree) => dropNodes(tree, nodeIds, drop, point))
      this.setSelectNodes(nodeIds)
    })
  }

  /** Moves the first selected node by one among its siblings. */
  toolMoveNode(isBefore = true) {
    const node = this.getTreeNode(this.getSelectedIds()[0])
    const siblings = node?.parent?.children
    if (!siblings) return
    const sibling = siblings[siblings.indexOf(node) + (isBefore ? -1 : 1)]
    if (!sibling) return
    const type = isBefore ? NodeDropType.beforeSibling : NodeDropType.afterSibling
    this.appendNode([node.nodeId], { type, targetId: sibling.nodeId }, { x: sibling.left, y: sibling.top })
  }

  getMoveConfig(): [MoveEntry, MoveEntry] {
    return moveEntries(this, this.firstSelected)
  }

  // Summaries

  addSummary() {
    const runs = runsToSummarize(this.tree, this.getSelectedIds())
    if (runs.length === 0) return
    const summaries = runs.map((nodeIds) => buildSummaryNode(nodeIds, this.data.getIn('skin')))
    recordStep(() => {
      this.data.edit((map) => map.summarizeNodes.push(...summaries))
      this.setSelectNodes([summaries[0].nodeId])
    })
  }

  // Showing and hiding branches

  /** The children of the node; of a mind map's root only those on the side of the direction. */
  toggleExpand(nodeId: string, isShown: boolean, direction?: NodeDirection) {
    const isOneByOne = this.isPlay() && this.isExpandByNode() && isShown
    this.showOrHide((tree) => {
      const children = tree.childrenOf(nodeId) ?? []
      const [left, right] = tree.rowsOf(children)
      const isOnSide = this.isMindMap() && this.isRoot(nodeId)
      const side = direction === NodeDirection.left ? left : right
      const row = isOnSide ? side : children
      const changing = row.filter(({ expanded }) => expanded !== isShown)
      for (const node of isOneByOne ? changing.slice(0, 1) : changing) node.expanded = isShown
    })
  }

  expandAll(isShown: boolean) {
    this.setExpanded(() => isShown)
  }

  nodeSwitchExpand(nodes: readonly { nodeId: string; isOpen: boolean }[]) {
    this.setExpanded(({ nodeId, expanded }) => nodes.find((node) => node.nodeId === nodeId)?.isOpen ?? expanded)
  }

  private setExpanded(isShown: (node: TopicNode) => boolean) {
    this.showOrHide(({ nodes }) => {
      for (const node of nodes) node.expanded = isShown(node)
    })
  }

  /** A selected box that is hidden now leaves the selection to the next node towards the root. */
  private showOrHide(change: (tree: TopicTree) => void) {
    const selected = this.getSelectedIds()
    recordStep(() => {
      this.editTree(change)
      const shown = uniq(selected.map((nodeId) => (this.isBoxDrawn(nodeId) ? nodeId : this.shownNodeBefore(nodeId))))
      if (!isEqual(shown, selected)) this.setSelectNodes(shown)
    })
  }

  /** On the way from a hidden box to the root. A line is hidden with one of its ends, a summary with its nodes. */
  private shownNodeBefore(boxId: string): string {
    const { tree } = this
    const { relationNodes, summarizeNodes } = tree.map
    const line = relationNodes.find(({ nodeSaveInfo }) => nodeSaveInfo.nodeId === boxId)
    const ends = line?.relationals.map((relationalId) => this.getNodeIdByRelationalId(relationalId))
    const hiddenId = ends?.find((nodeId) => !this.isBoxDrawn(nodeId)) ?? boxId
    const summary = summarizeNodes.find(({ nodeId }) => nodeId === hiddenId)
    let nodeId = tree.parentIdOf(summary?.children[0]?.nodeId ?? hiddenId)
    while (nodeId !== undefined && !this.isBoxDrawn(nodeId)) nodeId = tree.parentIdOf(nodeId)
    return nodeId ?? this.rootId
  }

  /** Answers the new behaviour. */
  toggleExpandBehavior(): ExpandBehavior {
    const { ByLevel, ByNode } = ExpandBehavior
    const behavior = this.data.getIn('expandBehavior') === ByLevel ? ByNode : ByLevel
    recordStep(() => this.data.set('expandBehavior', behavior))
    return behavior
  }

  // Look

  changeMindType(type: MindType) {
    recordStep(() => this.editTree((tree) => changeMindType(tree, type)))
  }

  setSkin(skin: PresetSkin) {
    recordStep(() => this.editTree((tree) => applySkin(tree, skin)))
  }

  /** Colours of the selected boxes. */
  setNodeSkin(fill: string, stroke: string) {
    recordStep(() => this.editBoxes(this.getSelectedIds(), (box) => Object.assign(box, nodeStyles(fill, stroke))))
  }

  setBranch(branchType: BranchType) {
    recordStep(() => this.data.set('branchType', branchType))
  }

  // Masks. They lie on nodes, not on the map.

  canAddMask(): boolean {
    return false
  }

  toggleMask(isMasked: boolean, nodeIds = this.getSelectedIds()) {
    recordStep(() => this.editBoxes(nodeIds, (box) => (box.erasable = isMasked)))
  }

  selectedNodeHasMask(): boolean {
    return this.getSelectedIds().some((nodeId) => this.getBox(nodeId)?.erasable)
  }

  // Media

  insertMedia({ modelsData }: { modelsData: SaveRecord[] }, nodeId: string) {
    const media = modelsData.filter(({ id }) => id)
    this.registerModel({ contents: media })
    recordStep(() => this.editBoxes([nodeId], (box) => (box.contents = [...(box.contents ?? []), ...media])))
  }

  /** After a medium has got another name or has been removed. */
  setMediaName(nodeId: string, contents: SaveRecord[]) {
    recordStep(() => this.updateNodeInfo(nodeId, { contents }))
  }

  // Relation lines

  /** Joins two selected nodes, or lets the user draw a line from the selected one. */
  fireCreateRelationEvent() {
    const nodeIds = this.getSelectedIdExcludeRelation()
    const [start] = nodeIds
    if (start === undefined) return
    if (nodeIds.length === 2) {
      this.createRelationNodeByTwoNode(nodeIds as [string, string])
      return
    }
    if (this.checkNodeIsShow(start)) this.setRelationStart(start)
    this.setSelectNodes([start])
  }

  createRelationNodeByTwoNode([startId, endId]: [string, string]) {
    const [start, end] = [this.getNodeRect(startId), this.getNodeRect(endId)]
    if (start && end) this.createRelationNode(initialRelationCurve(start, centerOf(end)), [startId, endId])
  }

  /** A line with one node ends freely. */
  createRelationNode(curve: RelationCurve, nodeIds: string[]) {
    const relationals = nodeIds.map((nodeId) => this.getRelationalIdByNodeId(nodeId))
    const relation = buildRelationNode(curve, relationals)
    recordStep(() => {
      this.data.edit((map) => map.relationNodes.push(relation))
      this.setSelectNodes([relation.nodeSaveInfo.nodeId])
    })
  }

  /** Gives the line with that label another course, and other nodes unless they are left out. */
  updateRelationBranch(labelId: string, curve: RelationCurve, nodeIds?: string[]) {
    recordStep(() =>
      this.data.edit((map) => {
        const relation = map.relationNodes.find(({ nodeSaveInfo }) => nodeSaveInfo.nodeId === labelId)
        if (!relation) return
        relation.relationBranch.points = curve.map(({ x, y }) => buildPoint(x, y))
        if (nodeIds) relation.relationals = nodeIds.map((nodeId) => this.getRelationalIdByNodeId(nodeId))
      }),
    )
  }

  /** Cuts the whole map, unless part of the label's text is selected: then the text takes the cut, and this is false. */
  cutRelationNode(labelId: string): boolean {
    if (this.getIsEditing(labelId)) return false
    this.selectedSelfTopic()
    this.setSelectNodes([])
    serviceAccessor.commandService.executeCommand('cutElements')
    return true
  }
}
