import { minBy } from 'lodash-es'
import type { Point } from '../../../../kernel/base/PositionInfo'
import { getPointDistance } from '../../../../kernel/base/paperGeometry'
import type { LaidOutNode } from '../../layout/LaidOutNode'
import { bottomCentre, leftMiddle, middleX, middleY, rightMiddle, topCentre, type NodeBox } from '../../lines/paths'
import { rootLevel } from '../../nodeBox'
import { MindType, NodeDirection } from '../../records/topicRecords'

const topicArrowKeys = ['ArrowDown', 'ArrowLeft', 'ArrowRight', 'ArrowUp'] as const
export type TopicArrowKey = (typeof topicArrowKeys)[number]

export function isTopicArrowKey(key: string): key is TopicArrowKey {
  return (topicArrowKeys as readonly string[]).includes(key)
}

type Step = (node: LaidOutNode, key: TopicArrowKey, root: LaidOutNode) => LaidOutNode | undefined

const steps: Record<MindType, Step> = {
  [MindType.BrainMap]: stepInMindMap,
  [MindType.Organization]: stepInOrganization,
  [MindType.Fishbone]: stepInFishbone,
}

/** Where a key leads from the first selected node of the tree; nowhere if there is none. `nodeList` begins with the root. */
export function navigateByArrowKey(
  nodeList: readonly LaidOutNode[],
  selectedIds: readonly string[],
  key: TopicArrowKey,
  type: MindType,
): string | undefined {
  const node = nodeList.find(({ nodeId }) => selectedIds.includes(nodeId))
  return node && (steps[type] ?? stepInMindMap)(node, key, nodeList[0])?.nodeId
}

function stepInOrganization(node: LaidOutNode, key: TopicArrowKey) {
  switch (key) {
    case 'ArrowUp':
      return node.parent
    case 'ArrowDown':
      return nearestChild(node)
    case 'ArrowLeft':
      return neighbour(node, -1)
    case 'ArrowRight':
      return neighbour(node, 1)
  }
}

function stepInMindMap(node: LaidOutNode, key: TopicArrowKey) {
  const { left, right } = NodeDirection
  if (node.level === rootLevel) {
    const side = key === 'ArrowLeft' ? left : right
    const branches = node.realChildren.filter(({ expanded, direction }) => expanded && direction === side)
    return nearestChild(node, side, branches)
  }
  const outwards = node.direction === left ? 'ArrowLeft' : 'ArrowRight'
  if (key === 'ArrowUp') return neighbour(node, -1)
  if (key === 'ArrowDown') return neighbour(node, 1)
  return key === outwards ? nearestChild(node) : node.parent
}

/** The halves mirror each other: siblings follow each other away from the spine, and beyond the bones towards it. */
function stepInFishbone(node: LaidOutNode, key: TopicArrowKey, root: LaidOutNode) {
  const isUpper = ({ top }: NodeBox) => top < 0
  const upper = root.children.filter(isUpper)
  const lower = root.children.filter((bone) => !isUpper(bone))
  if (node.level === rootLevel) {
    if (key === 'ArrowUp') return upper[0]
    if (key === 'ArrowDown') return lower[0]
    return key === 'ArrowRight' ? (upper[0] ?? lower[0]) : undefined
  }

  const isAway = key === (isUpper(node) ? 'ArrowUp' : 'ArrowDown')
  const previous = neighbour(node, -1, BELOW_BONES)
  const next = neighbour(node, 1, BELOW_BONES)
  const [firstChild] = node.children
  if (node.level === 1) {
    if (key === 'ArrowLeft') return previous ?? root
    if (key === 'ArrowRight') return next ?? firstChild
    return isAway ? firstChild : nearestTo(node, isUpper(node) ? lower : upper)
  }
  if (node.level === 2) {
    if (key === 'ArrowLeft') return previous ?? node.parent
    if (key === 'ArrowRight' || isAway) return next
    return firstChild ?? previous ?? node.parent
  }
  if (key === 'ArrowLeft') return node.parent
  if (key === 'ArrowRight') return nearestChild(node)
  if (!isAway) return next
  return previous ?? (node.level === 3 ? node.parent : undefined)
}

/** The first level whose nodes have neighbours under another parent, along the same bone. */
const BELOW_BONES = 4

/**
 * The shown sibling before or after the node. At the end of a row it is looked for beside the ancestors, as far up as
 * the level, and then among the nodes at that edge of its branch.
 */
function neighbour(node: LaidOutNode, step: 1 | -1, lastLevel = 1): LaidOutNode | undefined {
  for (let current = node; current.parent; current = current.parent) {
    const siblings = current.parent.children
    const beside = siblings[siblings.indexOf(current) + step]
    if (beside) return current === node ? beside : nearestTo(node, edgeOf(beside, step))
    if (current.level < lastLevel) return undefined
  }
  return undefined
}

function edgeOf(branch: LaidOutNode, step: 1 | -1): LaidOutNode[] {
  const inner = step === 1 ? branch.children[0] : branch.children.at(-1)
  return inner ? [branch, ...edgeOf(inner, step)] : [branch]
}

const centreOf = (box: NodeBox): Point => ({ x: middleX(box), y: middleY(box) })

function nearestTo(node: LaidOutNode, others: readonly LaidOutNode[]) {
  return minBy(others, (other) => getPointDistance(centreOf(node), centreOf(other)))
}

/** From the edge where children grow to the edge of theirs that faces it. */
function nearestChild(node: LaidOutNode, direction = node.direction, children = node.children) {
  const [startOf, endOf] =
    direction === NodeDirection.bottom
      ? [bottomCentre, topCentre]
      : direction === NodeDirection.left
        ? [leftMiddle, rightMiddle]
        : [rightMiddle, leftMiddle]
  return minBy(children, (child) => getPointDistance(startOf(node), endOf(child)))
}
