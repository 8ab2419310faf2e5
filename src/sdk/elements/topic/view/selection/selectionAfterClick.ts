import { union, without } from 'lodash-es'
import { ctrlOrCommandKeydown, shiftKeydown } from '../../../../kernel/utils/modifierKeys'
import { MindType } from '../../records/topicRecords'
import type { LaidOutNode } from '../../layout/LaidOutNode'

/**
 * Shift adds the siblings from the first selected one on, beside the root of a mind map from the lowest one. Ctrl or
 * Command adds and removes the node. The root and summaries, which have no parent, are selected alone.
 */
export function selectionAfterClick(
  { nodeId, parent }: Pick<LaidOutNode, 'nodeId' | 'parent'>,
  selectedIds: readonly string[],
  rootId: string,
  event: MouseEvent,
  mindType?: string,
): string[] {
  const selected = without(selectedIds, rootId)
  if (parent && shiftKeydown(event)) {
    const siblings = parent.children.map((sibling) => sibling.nodeId)
    const isFromBelow = mindType === MindType.BrainMap && parent.level === 0
    const anchor = siblings[isFromBelow ? 'findLastIndex' : 'findIndex']((id) => selected.includes(id))
    const place = siblings.indexOf(nodeId)
    const run = siblings.slice(Math.min(anchor, place), Math.max(anchor, place) + 1)
    return anchor < 0 ? [nodeId] : union(selected, run)
  }
  if (!parent || !ctrlOrCommandKeydown(event)) return [nodeId]
  const toggled = selected.includes(nodeId) ? without(selected, nodeId) : [...selected, nodeId]
  return toggled.length > 0 ? toggled : [nodeId]
}
