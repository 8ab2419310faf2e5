import type { TopicNode } from '../records/topicRecords'
import type { MindLayoutClass } from './buildTopicLayout'

const skeletonOf = ({ nodeId, location, children }: TopicNode): TopicNode =>
  ({ nodeId, location, children: children.map(skeletonOf) }) as TopicNode

/**
 * Opening a map puts branches in the order of their stored places, and hidden ones aren't laid out anew. So they share
 * their old places out in the order that they have now. In place.
 */
export function keepHiddenOrder(children: TopicNode[], layout: MindLayoutClass, isHidden: (nodeId: string) => boolean) {
  const skeletons = children.map(skeletonOf)
  layout.initSort({ children: skeletons })
  const sharePlaces = (nodes: TopicNode[], inOldOrder: TopicNode[]) => {
    if (nodes.every(({ nodeId }) => isHidden(nodeId)))
      nodes.forEach((node, index) => (node.location = inOldOrder[index].location))
    for (const { nodeId, children: below } of nodes)
      sharePlaces(below, inOldOrder.find((each) => each.nodeId === nodeId)!.children)
  }
  sharePlaces(children, skeletons)
}
