/*
 * Switches a map to another layout in place: it puts the first-level nodes in reading order, gives
 * them locations that suit a brain map or fishbone, and opens every node.
 */
import { compact, zip } from 'lodash-es'
import { buildPoint } from '../create/topicCreator'
import { BranchType, MindType, type TopicNode } from '../records/topicRecords'
import type { TopicTree } from './TopicTree'

/** Gives the map another layout. Its branches keep a sensible order, and all are shown. */
export function changeMindType(tree: TopicTree, type: MindType) {
  const { map } = tree
  // Must come first, because rowsOf goes by the old type and the old locations.
  const branches = inReadingOrder(tree)
  branches.forEach((node, index) => {
    if (type === MindType.BrainMap) node.location = buildPoint(50, node.location?.y ?? 0)
    // Indexes 0 to 3 go to (30, -50), (60, 50), (90, -50) and (120, 50), above and below the spine
    // in turn.
    if (type === MindType.Fishbone) node.location = buildPoint(30 * (index + 1), index % 2 === 0 ? -50 : 50)
  })
  for (const node of tree.nodes) node.expanded = true
  map.orderChildren = branches
  map.type = type
  map.branchType = type === MindType.Fishbone ? BranchType.StraightLine : BranchType.Ellipse
}

function inReadingOrder(tree: TopicTree): TopicNode[] {
  const { orderChildren, type } = tree.map
  const [start, end = []] = tree.rowsOf(orderChildren)
  if (type === MindType.BrainMap) return [...end, ...start]
  // Upper and lower bones alternate; compact drops the gaps that zip leaves when one side is
  // longer.
  return type === MindType.Fishbone ? compact(zip(start, end).flat()) : start
}
