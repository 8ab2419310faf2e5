import { expect, test } from 'vitest'
import { ContextMenuPriority } from '../../editing/context-menu/ContextMenu'
import { contextMenuItems } from './contextMenuItems'

test('a field’s own way to paste takes the place of the slide’s', () => {
  const entry = (key: string, isShown = true) => ({
    key,
    label: '粘贴',
    shortcutKey: 'Ctrl+V',
    groupOrder: 10,
    shouldShow: () => isShown,
  })
  const menuWith = (ofField: ReturnType<typeof entry>) =>
    contextMenuItems({
      common: [entry('paste')],
      elements: [],
      views: [{ displayId: 'field', visibilityPriorityWhenBubble: ContextMenuPriority.normal, contextMenu: [ofField] }],
    }).flatMap((items) => items.map(({ key }) => key))
  expect(menuWith(entry('title-paste'))).toEqual(['title-paste'])
  expect(menuWith(entry('title-paste', false))).toEqual(['paste'])
})
