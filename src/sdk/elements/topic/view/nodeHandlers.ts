import type { KeyboardEvent, MouseEvent } from 'react'
import { ctrlOrCommandKeydown, shiftKeydown } from '../../../kernel/utils/modifierKeys'
import type { TopicController } from '../TopicController'
import type { NodeDrag } from './drag/NodeDrag'
import { isTopicArrowKey, navigateByArrowKey } from './selection/navigateByArrowKey'
import { selectionAfterClick } from './selection/selectionAfterClick'

const isOnMedia = ({ target }: MouseEvent) => (target as Element).closest('.topic-media') !== null
const isForSeveral = ({ nativeEvent }: MouseEvent) => ctrlOrCommandKeydown(nativeEvent) || shiftKeydown(nativeEvent)

/** What the mouse and the keyboard do with a node of the tree or a summary. A text that is written on has them itself. */
export function nodeHandlers(topic: TopicController, drag: NodeDrag, nodeId: string) {
  const isEditing = () => topic.getIsEditing(nodeId)

  const press = (event: MouseEvent<HTMLElement>) => {
    if (topic.isPlay() || event.button !== 0 || isEditing()) return
    if (topic.isRoot(nodeId)) {
      topic.selectRootNode()
      return
    }
    // These choose among the nodes, and leave the selection of the slide as it is.
    if (isOnMedia(event) || (topic.elementIsSelected() && isForSeveral(event))) event.stopPropagation()
    if (isOnMedia(event) || topic.isMultipleSelected() || topic.isCreatingRelationNode()) return
    if (topic.getNodeById(nodeId)?.parent) drag.press(nodeId, event.currentTarget, event.nativeEvent)
  }

  const click = (event: MouseEvent) => {
    const node = topic.getNodeById(nodeId)
    // The second click of two begins to edit the text.
    if (!node || isOnMedia(event) || isEditing() || event.detail > 1) return
    if (topic.isRoot(nodeId) && isForSeveral(event) && !topic.elementIsSelected()) topic.setSelectNodes([])
    else {
      const selected = topic.getSelectedIds()
      topic.setSelectNodes(selectionAfterClick(node, selected, topic.rootId, event.nativeEvent, topic.getMindType()))
    }
    if (shiftKeydown(event.nativeEvent)) topic.focusEditor(nodeId)
  }

  const keyDown = (event: KeyboardEvent) => {
    const { key } = event
    const isArrow = isTopicArrowKey(key)
    const isDeletion = key === 'Backspace' && !topic.isRoot(nodeId)
    if (topic.isPlay() || isEditing() || !(isArrow || isDeletion || key === 'Tab' || key === 'Enter')) return
    event.preventDefault()
    event.stopPropagation()
    if (!isArrow) {
      topic.shortKey(key)
      return
    }
    const next = navigateByArrowKey(topic.getLayout().nodeList, topic.getSelectedIds(), key, topic.getMindType())
    if (next) topic.setSelectNodes([next])
  }

  return {
    onMouseDownCapture: press,
    onClick: click,
    onContextMenu: () => topic.setMenuNode(nodeId),
    onKeyDown: keyDown,
  }
}
