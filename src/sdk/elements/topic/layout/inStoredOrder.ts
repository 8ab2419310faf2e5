import { sortBy } from 'lodash-es'
import type { TopicTree } from '../editing/TopicTree'
import { rootLevel } from '../nodeBox'
import type { TopicNode } from '../records/topicRecords'
import { orderBelow, type SiblingOrder } from './MindLayoutBase'

/**
 * The branches in the order in which they were stored, wherever their places tell the one that they have now. Without ids
 * in the file, only its order tells which branch is which when it is saved. In place but for the first level.
 */
export function inStoredOrder(tree: TopicTree, layout: SiblingOrder, stored: readonly TopicNode[]): TopicNode[] {
  const storedPlaces = new Map<string, number>()
  const note = ({ nodeId, children }: TopicNode) => {
    storedPlaces.set(nodeId, storedPlaces.size)
    children.forEach(note)
  }
  stored.forEach(note)

  const arrange = (nodes: TopicNode[], parentLevel: number): TopicNode[] => {
    for (const node of nodes) node.children = arrange(node.children, parentLevel + 1)
    const arranged = sortBy(nodes, ({ nodeId }) => storedPlaces.get(nodeId))
    const orderOf = orderBelow(layout, parentLevel)
    const comesBack = (row: TopicNode[]) => {
      const opened = sortBy(
        arranged.filter((node) => row.includes(node)),
        orderOf,
      )
      return opened.every((node, index) => node === row[index])
    }
    return tree.rowsOf(nodes).every(comesBack) ? arranged : nodes
  }
  return arrange(tree.map.orderChildren, rootLevel)
}
