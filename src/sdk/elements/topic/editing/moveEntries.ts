import type { LaidOutNode } from '../layout/LaidOutNode'
import type { TopicController } from '../TopicController'

export interface MoveEntry {
  title: '左移' | '右移' | '上移' | '下移'
  onClick: () => void
  disabled: boolean
}

/** How to move the selected node among its siblings, as it looks on the screen: backwards first, or upwards. */
export function moveEntries(topic: TopicController, node?: LaidOutNode): [MoveEntry, MoveEntry] {
  const disabled =
    topic.hasSelectedSummaryNode() ||
    topic.hasSelectRootNode() ||
    topic.hasSelectedRelationNode() ||
    topic.getSelectedIds().length > 1
  const entry = (title: MoveEntry['title'], isBefore: boolean): MoveEntry => ({
    title,
    onClick: () => topic.toolMoveNode(isBefore),
    disabled,
  })
  const isBone = topic.isFishMap() && (disabled || !node || node.level <= 1)
  if (topic.isOrgMap() || isBone) return [entry('左移', true), entry('右移', false)]
  const isFirstLowest = topic.isFishMap() && node !== undefined && isLowestFirst(node)
  return [entry('上移', !isFirstLowest), entry('下移', isFirstLowest)]
}

/** A fishbone's nodes begin at the spine along a bone, and at the far end further out. */
function isLowestFirst({ level, top }: LaidOutNode): boolean {
  const isAboveSpine = top < 0
  return level === 2 ? isAboveSpine : !isAboveSpine
}
