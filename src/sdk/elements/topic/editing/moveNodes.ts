import { remove } from 'lodash-es'
import type { Point } from '../../../kernel/base/PositionInfo'
import { buildPoint } from '../create/topicCreator'
import { NodeDropType, type TopicNode } from '../records/topicRecords'
import { fitSummaries } from './fitSummaries'
import { idsOfBranch, topmostNodes, type TopicTree } from './TopicTree'

/** Where nodes go, seen from another node. */
export interface NodeDrop {
  type: NodeDropType
  targetId: string
}

/** Takes the nodes out with their branches, in the order of the tree. */
function takeOut(tree: TopicTree, ids: ReadonlySet<string>): TopicNode[] {
  const branches = topmostNodes(tree.map.orderChildren, ids)
  for (const { nodeId } of branches) remove(tree.listWith(nodeId)!, (node) => node.nodeId === nodeId)
  return branches
}

/** Nodes with their branches, summaries and relation lines, and with them the lines that lose an end. */
export function removeBoxes(tree: TopicTree, ids: readonly string[]) {
  const { relationNodes, summarizeNodes } = tree.map
  const gone = new Set([...ids, ...takeOut(tree, new Set(ids)).flatMap(idsOfBranch)])
  remove(
    relationNodes,
    ({ nodeSaveInfo, relationals }) => gone.has(nodeSaveInfo.nodeId) || relationals.some((id) => gone.has(id)),
  )
  remove(summarizeNodes, ({ nodeId }) => gone.has(nodeId))
  fitSummaries(tree)
}

/** No branch can be put into itself. */
export function canDrop(tree: TopicTree, ids: readonly string[], { targetId }: NodeDrop): boolean {
  const branches = topmostNodes(tree.map.orderChildren, new Set(ids))
  return branches.length > 0 && !branches.flatMap(idsOfBranch).includes(targetId)
}

/** `point` tells the side on which new first-level nodes grow. */
export function dropNodes(tree: TopicTree, ids: readonly string[], { type, targetId }: NodeDrop, point: Point) {
  const moved = takeOut(tree, new Set(ids))
  const isChild = type === NodeDropType.child
  const list = isChild ? tree.childrenOf(targetId)! : tree.listWith(targetId)!
  const targetIndex = list.findIndex(({ nodeId }) => nodeId === targetId)
  const { x, y } = (isChild ? undefined : list[targetIndex].location) ?? point
  if (tree.isFirstLevel(list) && tree.hasSides) for (const node of moved) node.location = buildPoint(x, y)
  const index = isChild ? list.length : type === NodeDropType.beforeSibling ? targetIndex : targetIndex + 1
  list.splice(index, 0, ...moved)
  if (isChild) for (const node of list) node.expanded = true
  fitSummaries(tree, new Set(moved.map(({ nodeId }) => nodeId)))
}
