/*
 * Checks which menu items show for each kind of selected node, and that the API for hosts acts on
 * the same selection as the controller. Every test starts from `openMap`, which puts a small map
 * into a test kernel and selects its element; the tests then select nodes through the controller.
 * Visibility is found by calling the `shouldShow` callbacks, so no menu is rendered.
 */
import { expect, test, vi } from 'vitest'
import type { ContextMenuItem } from '../../../editing/context-menu/ContextMenu'
import { IComponentService } from '../../../kernel/ids/IComponentService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { testKernel } from '../../../testing/testKernel'
import { buildRelationNode, buildSummaryNode, topicCreator } from '../create/topicCreator'
import { MindType } from '../records/topicRecords'
import { nodeOf } from '../testing/nodeOf'
import { TopicComponent } from '../TopicComponent'
import type { TopicModel } from '../TopicModel'
import type { TopicExtApi } from './TopicExtApi'

/** Two branches, "a" with a link and a mask, a summary over "b" and a relation line. */
function openMap(type = MindType.BrainMap) {
  // Builds the record from the creator's defaults and overrides its children, summaries and
  // relation lines. A fishbone gets no summary, as its layout takes none.
  const kernel = testKernel({ components: [TopicComponent] })
  const record = topicCreator(type)
  const summary = buildSummaryNode(['b'], record.skin)
  const relation = buildRelationNode(
    [0, 1, 2, 3].map((x) => ({ x, y: 0 })),
    ['a'],
  )
  const children = [{ ...nodeOf('a'), nodeLink: 'https://a.example', erasable: true }, nodeOf('b')]
  const isFishbone = type === MindType.Fishbone
  const fields = { children, summarizeNodes: isFishbone ? [] : [summary], relationNodes: [relation] }
  const { id, ctrlElement: topic } = kernel.addElement({ ...record, ...fields, id: 'root' }) as unknown as TopicModel
  // Without this no element would count as selected, and the menu would shrink to its common part.
  kernel.get(ISelectionService).setSelectedElementIds([id])
  return { kernel, id, topic, ids: { summary: summary.nodeId, relation: relation.nodeSaveInfo.nodeId } }
}

/**
 * These four have no `shouldShow`, so they are expected in every menu.
 */
const common = ['node-copy', 'node-cut', 'node-paste', 'node-delete']
/**
 * An item without a condition counts as shown. Disabled ones count too: for "a" the item that adds
 * a link is listed although "a" has one.
 */
const shownKeys = (items: ContextMenuItem[] = []) =>
  items.filter(({ shouldShow }) => shouldShow?.() ?? true).map(({ key }) => key)

// Each row holds the selected node, the keys expected after the common ones, and the conditional
// keys of the submenu for adding. The order matters, since whole arrays are compared.
for (const [selected, own, added] of [
  ['root', ['root-node-insert', 'node-add', 'topic-type-switch'], ['add-node-contact']],
  [
    'a',
    [
      'node-insert',
      'node-order',
      'node-add',
      'topic-type-switch',
      'edit-node-hyperlink',
      'remove-node-hyperlink',
      'remove-mask',
    ],
    ['add-node-contact', 'add-node-summary'],
  ],
  ['summary', ['node-add', 'topic-type-switch'], ['add-node-contact']],
  ['relation', ['node-add', 'topic-type-switch'], []],
] as const)
  test(`the menu of a node offers what can be done with it: ${selected}`, () => {
    // The ids of the summary and the relation line are made by their builders, so the row's name
    // is exchanged for the real id here.
    const { topic, ids } = openMap()
    topic.setSelectNodes([selected === 'summary' || selected === 'relation' ? ids[selected] : selected])
    const menu = topic.getContextMenuConfiguration()!.contextMenu
    expect(shownKeys(menu)).toEqual([...common, ...own])
    const add = menu.find(({ key }) => key === 'node-add')!.subMenu
    expect(shownKeys(add)).toEqual(['add-node-media', ...added, 'add-node-hyperlink', 'add-node-mask'])
    // A fishbone has no room for the summary.
    expect(shownKeys(menu.find(({ key }) => key === 'topic-type-switch')!.subMenu)).toEqual(['topic-organization'])
  })

test('without a node there is no menu, and beside other elements only the common part', () => {
  const { kernel, topic, id } = openMap(MindType.Fishbone)
  topic.setSelectNodes([])
  expect(topic.getContextMenuConfiguration()).toBeUndefined()
  topic.setSelectNodes(['a'])
  // The second element makes the count 2, which hides all that needs a single element, although
  // "a" is still selected in the map.
  kernel.get(ISelectionService).setSelectedElementIds([id, kernel.addElement().id])
  expect(shownKeys(topic.getContextMenuConfiguration()!.contextMenu)).toEqual(common)
})

test('hosts work on the selected nodes, and hear of a burst of selections once', () => {
  // Fake timers come before the map is opened, so that the delay of the notification runs on them.
  vi.useFakeTimers()
  try {
    const { kernel, topic, id } = openMap()
    const api = kernel.get(IComponentService).use('Topic') as TopicExtApi
    const heard = vi.fn()
    const subscription = api.onTopicSelectNodeChange(heard)
    // Three changes without time between them. Nothing is heard after 99 ms, and at 100 ms there
    // is one call, whose argument is the list of element ids, not of nodes.
    for (const nodeId of ['a', 'b', 'a']) topic.setSelectNodes([nodeId])
    vi.advanceTimersByTime(99)
    expect(heard).not.toHaveBeenCalled()
    vi.advanceTimersByTime(1)
    expect(heard.mock.calls).toEqual([[[id]]])
    subscription.dispose()

    api.topicInsertSibling()
    // The root, "a", "b" and the new sibling. The summary and the relation line aren't in this
    // list.
    expect(topic.getLayout().nodeList).toHaveLength(4)
    expect(api.getSelectedIds()).toEqual(topic.getSelectedIds())
    expect([api.isSelectedRoot(), api.isRoot('root')]).toEqual([false, true])
  } finally {
    // Restores real timers even when an expectation fails, so that later tests aren't affected.
    vi.useRealTimers()
  }
})
