import type { Point } from '../../../kernel/base/PositionInfo'
import { buildSummaryRef, buildTopicNode } from '../create/topicCreator'
import { NodeDirection, type TopicNode } from '../records/topicRecords'
import { TopicLevelStyle } from '../skins/topicLevelStyles'
import { fitSummaries } from './fitSummaries'
import type { TopicTree } from './TopicTree'

// All of these give the id of the new node, or nothing when there is no room for one.

function newNodeIn(tree: TopicTree, list: TopicNode[], location?: Point): TopicNode {
  const level = tree.isFirstLevel(list) ? TopicLevelStyle.level1 : TopicLevelStyle.level2
  return buildTopicNode(location, level, tree.map.skin)
}

function show(nodes: readonly TopicNode[]) {
  for (const node of nodes) node.expanded = true
}

export function insertSibling(tree: TopicTree, nodeId: string, place: 'before' | 'after'): string | undefined {
  const list = tree.listWith(nodeId)
  if (!list) return undefined
  const index = list.findIndex((node) => node.nodeId === nodeId)
  const added = newNodeIn(tree, list, list[index].location)
  list.splice(place === 'after' ? index + 1 : index, 0, added)
  fitSummaries(tree)
  return added.nodeId
}

/** Puts a new node in the place of the given one, which becomes its child. */
export function insertParent(tree: TopicTree, nodeId: string): string | undefined {
  const list = tree.listWith(nodeId)
  if (!list) return undefined
  const index = list.findIndex((node) => node.nodeId === nodeId)
  const added = newNodeIn(tree, list, list[index].location)
  added.children.push(list[index])
  list[index] = added
  for (const { children } of tree.map.summarizeNodes) {
    const covered = children.findIndex((ref) => ref.nodeId === nodeId)
    if (covered >= 0) children[covered] = buildSummaryRef(added.nodeId)
  }
  return added.nodeId
}

/** The last child, on the side to which the direction points. */
export function insertChild(tree: TopicTree, nodeId: string, direction: NodeDirection): string | undefined {
  const children = tree.childrenOf(nodeId)
  if (!children) return undefined
  const added = newNodeIn(tree, children, { x: direction === NodeDirection.right ? 50 : -50, y: 0 })
  children.push(added)
  show(tree.rowsOf(children).find((row) => row.some((node) => node.nodeId === added.nodeId))!)
  return added.nodeId
}

/** A fishbone grows on the side with fewer bones, first above the spine. */
export function insertFishBoneChild(tree: TopicTree): string {
  const bones = tree.map.orderChildren
  const [upper, lower] = tree.rowsOf(bones)
  const side = upper.length <= lower.length ? upper : lower
  const last = side.at(-1)
  const added = newNodeIn(tree, bones, last ? last.location : { x: 100, y: side === upper ? -50 : 50 })
  bones.splice(last ? bones.findIndex(({ nodeId }) => nodeId === last.nodeId) + 1 : bones.length, 0, added)
  show(bones)
  return added.nodeId
}
