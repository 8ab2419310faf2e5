import type { ElementFields } from '../../../model/ElementData'
import { MindType, type TopicNode } from '../records/topicRecords'
import type { TopicFields } from '../TopicModel'

/** The state of a map, as `data.edit` hands it out to be changed in place. */
export type TopicMap = ElementFields & TopicFields

/** Ways through the tree of a map. The root is the map itself and holds the first-level nodes. */
export class TopicTree {
  constructor(
    readonly map: TopicMap,
    readonly rootId: string,
  ) {}

  /** All below the root, level by level. */
  get nodes(): TopicNode[] {
    const nodes = [...this.map.orderChildren]
    for (const node of nodes) nodes.push(...node.children)
    return nodes
  }

  find(nodeId: string): TopicNode | undefined {
    return this.nodes.find((node) => node.nodeId === nodeId)
  }

  /** Nothing for what isn't in the tree. */
  childrenOf(nodeId: string): TopicNode[] | undefined {
    return nodeId === this.rootId ? this.map.orderChildren : this.find(nodeId)?.children
  }

  /** The node's siblings and itself. The root has none. */
  listWith(nodeId: string): TopicNode[] | undefined {
    const lists = [this.map.orderChildren, ...this.nodes.map(({ children }) => children)]
    return lists.find((list) => list.some((node) => node.nodeId === nodeId))
  }

  /** Nothing for what isn't in the tree, and for the root. */
  parentIdOf(nodeId: string): string | undefined {
    const isParent = ({ children }: Pick<TopicNode, 'children'>) => children.some((node) => node.nodeId === nodeId)
    return isParent({ children: this.map.orderChildren }) ? this.rootId : this.nodes.find(isParent)?.nodeId
  }

  isFirstLevel(list: readonly TopicNode[]): boolean {
    return list === this.map.orderChildren
  }

  /** Whether the root has branches on two sides. Then the place of a first-level node tells its side. */
  get hasSides(): boolean {
    return this.map.type !== MindType.Organization
  }

  /** Siblings as they stand beside each other: the first-level nodes of the two sides are apart. */
  rowsOf(list: readonly TopicNode[]): TopicNode[][] {
    if (!this.isFirstLevel(list) || !this.hasSides) return [[...list]]
    return [list.filter(this.isOnStartSide), list.filter((node) => !this.isOnStartSide(node))]
  }

  /** Left of a mind map's root, above the spine of a fishbone. */
  readonly isOnStartSide = ({ location }: TopicNode): boolean => {
    if (!location) return false
    return (this.map.type === MindType.Fishbone ? location.y : location.x) < 0
  }
}

/** The named nodes without those that lie below another one, in the order of the tree. */
export function topmostNodes(nodes: readonly TopicNode[], ids: ReadonlySet<string>): TopicNode[] {
  return nodes.flatMap((node) => (ids.has(node.nodeId) ? [node] : topmostNodes(node.children, ids)))
}

export function idsOfBranch({ nodeId, children }: TopicNode): string[] {
  return [nodeId, ...children.flatMap(idsOfBranch)]
}
