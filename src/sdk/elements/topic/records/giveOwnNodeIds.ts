import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { RelationNode, SummaryNode, TopicNode } from './topicRecords'

/**
 * All boxes of a map are known by their ids. Where a file gives several boxes the same id, or none, all but the first get
 * another one, always the same for the same file. What names an id more than once means one box after the other. In
 * place.
 */
export function giveOwnNodeIds({ id: rootId, relationalId, ...map }: SaveRecord) {
  const nodes: TopicNode[] = [...map.children]
  for (const { children } of nodes) nodes.push(...children)
  const summaries: SummaryNode[] = map.summarizeNodes
  const relations: RelationNode[] = map.relationNodes
  const boxes = [...nodes, ...summaries, ...relations.map(({ nodeSaveInfo }) => nodeSaveInfo)]
  const stored = new Set(boxes.map(({ nodeId }) => nodeId))
  const taken = new Set([rootId, relationalId])
  const idsOf = new Map<string, string[]>()
  for (const box of boxes) {
    const { nodeId = '' } = box
    let ownId = nodeId
    for (let count = 2; !ownId || taken.has(ownId); count++) {
      const candidate = `${nodeId}_${count}`
      if (!stored.has(candidate)) ownId = candidate
    }
    taken.add(ownId)
    const ids = idsOf.get(nodeId)
    if (ids) ids.push(ownId)
    else idsOf.set(nodeId, [ownId])
    box.nodeId = ownId
  }

  const inTurn = () => {
    const counts = new Map<string, number>()
    return (nodeId = '') => {
      const ids = idsOf.get(nodeId) ?? [nodeId]
      const count = counts.get(nodeId) ?? 0
      counts.set(nodeId, count + 1)
      return ids[count] ?? ids[0]
    }
  }
  for (const { children } of summaries) {
    const ownIdOf = inTurn()
    for (const ref of children) ref.nodeId = ownIdOf(ref.nodeId)
  }
  for (const relation of relations) {
    const ownIdOf = inTurn()
    relation.relationals = relation.relationals.map((id) => (id === relationalId ? id : ownIdOf(id)))
  }
}
