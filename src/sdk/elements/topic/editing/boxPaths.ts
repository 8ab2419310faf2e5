import { get } from 'lodash-es'
import type { NodeContent, NodeSizes, TopicNode } from '../records/topicRecords'
import type { TopicMap } from './TopicTree'

type Path = readonly (string | number)[]

/** What all boxes have, the root too. */
export type TopicBox = Omit<NodeContent, 'nodeId'> & Pick<NodeSizes, 'contentWidth' | 'contentHeight'>

type BoxedMap = Pick<TopicMap, 'relationNodes' | 'orderChildren' | 'summarizeNodes'>

/**
 * Where the map's state holds each box, by the id of its node: the labels of relation lines, the root, which is the map
 * itself, the nodes of the tree level by level, and the summaries.
 */
export function boxPaths(map: BoxedMap, rootId: string): Map<string, Path> {
  const paths = new Map<string, Path>()
  map.relationNodes.forEach(({ nodeSaveInfo }, index) =>
    paths.set(nodeSaveInfo.nodeId, ['relationNodes', index, 'nodeSaveInfo']),
  )
  paths.set(rootId, [])
  const placed = (nodes: TopicNode[], path: Path) =>
    nodes.map((node, index) => ({ node, path: [...path, index] as Path }))
  const queue = placed(map.orderChildren, ['orderChildren'])
  for (const { node, path } of queue) {
    paths.set(node.nodeId, path)
    queue.push(...placed(node.children, [...path, 'children']))
  }
  map.summarizeNodes.forEach(({ nodeId }, index) => paths.set(nodeId, ['summarizeNodes', index]))
  return paths
}

export function boxAt(map: TopicMap, path: Path): TopicBox {
  return path.length > 0 ? get(map, path) : map
}
