import { union, without } from 'lodash-es'
import { ctrlOrCommandKeydown, shiftKeydown } from '../../../../kernel/utils/modifierKeys'
import type { LaidOutNode } from '../../layout/LaidOutNode'

/**
 * Shift adds the siblings from the first selected one on, Ctrl or Command adds and removes the node. The root and
 * summaries, which have no parent, are selected alone.
 */
export function selectionAfterClick(
  { nodeId, parent }: Pick<LaidOutNode, 'nodeId' | 'parent'>,
  selectedIds: readonly string[],
  rootId: string,
  event: MouseEvent,
): string[] {
  const selected = without(selectedIds, rootId)
  if (parent && shiftKeydown(event)) {
    const siblings = parent.children.map((sibling) => sibling.nodeId)
    const anchor = siblings.findIndex((id) => selected.includes(id))
    const place = siblings.indexOf(nodeId)
    const run = siblings.slice(Math.min(anchor, place), Math.max(anchor, place) + 1)
    return anchor < 0 ? [nodeId] : union(selected, run)
  }
  if (!parent || !ctrlOrCommandKeydown(event)) return [nodeId]
  const toggled = selected.includes(nodeId) ? without(selected, nodeId) : [...selected, nodeId]
  return toggled.length > 0 ? toggled : [nodeId]
}
