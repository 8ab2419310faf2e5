import type { TopicTree } from '../editing/TopicTree'
import { rootLevel } from '../nodeBox'
import type { TopicNode } from '../records/topicRecords'
import { orderBelow, type SiblingOrder } from './MindLayoutBase'

/**
 * Opening a map puts branches in the order of their stored places, and hidden ones aren't laid out anew. Those that
 * would come back elsewhere in their row take the place of a sibling beside them. The sides of the root are rows of their
 * own, so all stay on their side. In place.
 */
export function keepHiddenOrder(tree: TopicTree, layout: SiblingOrder, isHidden: (node: TopicNode) => boolean) {
  const keepOrder = (nodes: TopicNode[], parentLevel: number) => {
    const orderOf = orderBelow(layout, parentLevel)
    for (const row of tree.rowsOf(nodes))
      row.forEach((node, index) => {
        if (!isHidden(node)) return
        const previous = row[index - 1]
        const nextShown = row.slice(index).find((other) => !isHidden(other))
        if (previous && orderOf(node) < orderOf(previous)) node.location = previous.location
        else if (nextShown && orderOf(node) > orderOf(nextShown)) node.location = nextShown.location
      })
    for (const { children } of nodes) keepOrder(children, parentLevel + 1)
  }
  keepOrder(tree.map.orderChildren, rootLevel)
}
