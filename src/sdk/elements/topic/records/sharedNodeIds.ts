import { compact, isEqual, without } from 'lodash-es'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { uuid } from '../../../kernel/utils/uuid'
import { giveOwnNodeIds } from './giveOwnNodeIds'
import type { RelationNode, SummaryNode } from './topicRecords'

/** All ids in a map, each with how many boxes lie below it: so they also tell where each box is. */
type PlacedIds = [nodeId: string, below: number][]

/** Of a map whose file gives several boxes the same id, or none. */
export interface SharedNodeIds {
  asRead: PlacedIds
  /** For each box that the file has no clear name for, by the id that it has here. */
  newIds: [nodeId: string, newId: string][]
}

/** Gives all boxes ids of their own, in place. The file keeps those that it has while nothing needs others. */
export function readNodeIds(map: SaveRecord) {
  const stored = placedIdsOf(map)
  giveOwnNodeIds(map)
  const asRead = placedIdsOf(map)
  map._sharedNodeIds = isEqual(asRead, stored) ? undefined : { asRead, newIds: newIdsFor(map, asRead, stored) }
}

function newIdsFor({ relationalId }: SaveRecord, asRead: PlacedIds, stored: PlacedIds): SharedNodeIds['newIds'] {
  const renamed = asRead.map(([nodeId], place) => [nodeId, stored[place][0]]).filter(([nodeId, id]) => nodeId !== id)
  // The first of those that share an id has kept it, unless it is the root's.
  const shared = without(compact(renamed.flat()), relationalId)
  return shared.map((nodeId) => [nodeId, uuid()])
}

/**
 * Once boxes have come, gone or moved, a shared id in the file may mean another box than before. So those that summaries
 * cover and lines join are written with new ids then.
 */
export function withClearNodeIds(map: SaveRecord): SaveRecord {
  const shared = map._sharedNodeIds as SharedNodeIds | undefined
  if (!shared || isEqual(placedIdsOf(map), shared.asRead)) return map
  const covered = map.summarizeNodes.flatMap(({ children }: SummaryNode) => children.map(({ nodeId }) => nodeId))
  const joined = map.relationNodes.flatMap(({ relationals }: RelationNode) => relationals)
  const named = new Set<string>([...covered, ...joined])
  const newIds = new Map(shared.newIds.filter(([nodeId]) => named.has(nodeId)))
  return renameBoxes(map, (nodeId) => newIds.get(nodeId) ?? nodeId)
}

function placedIdsOf(map: SaveRecord): PlacedIds {
  const ids: PlacedIds = []
  renameBoxes(map, (nodeId, below) => {
    ids.push([nodeId, below])
    return nodeId
  })
  return ids
}

/** A copy in which each id was changed, whether a box has it or it names one. */
function renameBoxes(map: SaveRecord, rename: (...id: PlacedIds[number]) => string): SaveRecord {
  const renameBox = (box: SaveRecord): SaveRecord => {
    const nodeId = rename(box.nodeId, box.children?.length ?? 0)
    return { ...box, nodeId, children: box.children?.map(renameBox) }
  }
  const renameLine = ({ nodeSaveInfo, relationals, ...line }: RelationNode) => ({
    ...line,
    nodeSaveInfo: renameBox(nodeSaveInfo),
    relationals: relationals.map((nodeId) => rename(nodeId, 0)),
  })
  return {
    ...map,
    children: map.children.map(renameBox),
    summarizeNodes: map.summarizeNodes.map(renameBox),
    relationNodes: map.relationNodes.map(renameLine),
  }
}
