/*
 * Runs a mind map in a real page with real pointer and key input, and checks text editing,
 * measuring, selecting, dragging and playing together. Most tests start from `openMap`, which
 * waits until the root and its four branches are on the page and returns ways to read the map and
 * to aim at its nodes. Sizes and focus arrive later than the input that causes them, so they are
 * polled, while selection and texts are read at once.
 */
import { afterEach, expect, test } from 'vitest'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { press } from '../../../text-engine/testing/editorFixture'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { pointer } from '../../../testing/pointer'
import { pointerStage } from '../../../testing/pointerStage'
import { topicCreator } from '../create/topicCreator'
import { ExpandBehavior, MindType, SkinType } from '../records/topicRecords'
import { topicSkinPresets } from '../skins/topicSkinPresets'
import { TopicComponent } from '../TopicComponent'
import type { TopicModel } from '../TopicModel'

let close: (() => void) | undefined
// Runs after failed tests too, so a stage does not stay on the page for the next one.
afterEach(() => close?.())

const centre = { x: 450, y: 300 }

/** A new mind map: the branches 1 to 4 on the right of its root. `at` tells where a node is on the page. */
async function openMap(editMode: 'edit' | 'play' = 'edit', fields: object = {}) {
  const stage = await pointerStage(editMode, [], [TopicComponent])
  close = stage.close
  const {
    id,
    data,
    ctrlElement: topic,
  } = stage.kernel.addElement({
    ...topicCreator(MindType.BrainMap),
    ...centre,
    ...fields,
  }) as unknown as TopicModel
  await expect.poll(() => document.querySelectorAll('.topic-node')).toHaveLength(5)
  // The list begins with the root, which is dropped here. The branches keep their first order, so
  // names stay the same when nodes move.
  const [, ...branches] = topic.getLayout().nodeList.map(({ nodeId }) => nodeId)
  // A node inserted later is not among the branches and is called 0.
  const nameOf = (nodeId: string) => (nodeId === topic.rootId ? 'root' : `${branches.indexOf(nodeId) + 1}`)
  return {
    id,
    data,
    topic,
    branches,
    history: stage.get(IHistoryService),
    selected: () => topic.getSelectedIds().map(nameOf),
    texts: () => topic.getLayout().nodeList.map(({ title }) => title?.text),
    // `side` is a share of the node's width: 0 is its left edge, 1 its right. Node places are from
    // the root's centre, so the centre of the map is added.
    at: (nodeId: string, side = 0.5) => {
      const { x, y, width, height } = topic.getNodeRect(nodeId)!
      return stage.at(centre.x + x + width * side, centre.y + y + height / 2)
    },
  }
}

const nodeWidth = (nodeId: string) =>
  document.querySelector<HTMLElement>(`.topic-node[data-id="${nodeId}"]`)?.offsetWidth

const focused = (topic: TopicModel['ctrlElement'], nodeId: string) =>
  expect.poll(() => textEditorManager.getTextEditor(topic.textEditorIdOf(nodeId))?.TextArea.HasFocus).toBe(true)

test('a map that has just been inserted has the keyboard at its root', async () => {
  // Goes through the slide service instead of `openMap`, since it is this way of inserting that
  // must bring the focus.
  const stage = await pointerStage('edit', [], [TopicComponent])
  close = stage.close
  stage.get(ISlideService).addElements([{ ...topicCreator(MindType.BrainMap), ...centre }])
  await expect.poll(() => document.activeElement?.closest('.topic-root')).toBeTruthy()
})

test('typing replaces the text of the selected node, which the map makes room for', async () => {
  const { data, topic, branches, texts, at, history } = await openMap()
  const widthOf = () => topic.getNodeRect(branches[0])!.width
  // The width that would be saved, as opposed to the one in the current layout. Both have to
  // follow the text.
  const storedWidth = () => data.toSaveInfo().children[0].contentWidth
  const storedBefore = storedWidth()
  await pointer.click(at(branches[0]))
  await focused(topic, branches[0])
  const before = widthOf()
  for (const key of ['a', 'b']) await press(key)
  expect(texts()[1]).toBe('ab')
  await expect.poll(widthOf).toBeLessThan(before)
  expect(storedWidth()).toBeLessThan(storedBefore)

  // The first Enter ends the writing, the second one is for the node.
  await press('Enter')
  await focused(topic, branches[0])
  expect(topic.getIsEditing(branches[0])).toBe(false)
  await press('Enter')
  // The root, four branches and the node that the second Enter added.
  expect(texts()).toHaveLength(6)

  history.undo()
  history.undo()
  history.undo()
  // Undoing must bring back the text and both widths exactly, not just roughly.
  expect(texts()[1]).toBe('分支主题')
  await expect.poll(widthOf).toBe(before)
  expect(storedWidth()).toBe(storedBefore)
})

test('a new node is saved as before once what was written on it is undone', async () => {
  const { data, topic, branches, history } = await openMap()
  topic.insertAfter(branches[3])
  // An inserted node becomes the selected one, which is how its id is found.
  const [nodeId] = topic.getSelectedIds()
  await focused(topic, nodeId)
  const stored = () => data.toSaveInfo().children.at(-1)!.contentWidth
  // Waits until the measured width has reached the node's box. Read earlier, `before` could be a
  // width that undoing never returns to.
  await expect.poll(() => topic.getBox(nodeId)!.contentWidth).toBe(nodeWidth(nodeId))
  const before = stored()
  await press('a')
  expect(stored()).toBeLessThan(before)
  history.undo()
  await expect.poll(stored).toBe(before)
})

test('nodes are measured again when a skin takes their borders away', async () => {
  const { topic, branches, history } = await openMap()
  const [first] = branches
  const widths = () => [topic.getBox(first)!.contentWidth, nodeWidth(first)]
  // A set of one means that the topic's width and the one on the page agree.
  await expect.poll(() => new Set(widths()).size).toBe(1)
  const before = widths()
  topic.setSkin(topicSkinPresets.find(({ skin }) => skin.skinType === SkinType.TransparentSkin)!.skin)
  await expect.poll(() => nodeWidth(first)).toBeLessThan(before[1]!)
  await expect.poll(() => new Set(widths()).size).toBe(1)
  history.undo()
  await expect.poll(widths).toEqual(before)
})

test('clicks select nodes alone, with their siblings, and one by one', async () => {
  const { branches, at, selected } = await openMap()
  const [first, second, third, fourth] = branches
  await pointer.click(at(second))
  await pointer.click(at(fourth), { holding: 'shift' })
  expect(selected()).toEqual(['2', '3', '4'])
  await pointer.click(at(third), { holding: 'control' })
  await pointer.click(at(first), { holding: 'control' })
  // Control on 3 takes it out, and control on 1 puts it at the end, hence the order 2, 4, 1.
  expect(selected()).toEqual(['2', '4', '1'])
  await pointer.click(at(first))
  expect(selected()).toEqual(['1'])
  // From the lowest one on.
  await pointer.click(at(fourth), { holding: 'control' })
  await pointer.click(at(third), { holding: 'shift' })
  // The run goes from 4, the lowest selected, to 3. Counted from 1 it would have brought in 2 as
  // well.
  expect(selected()).toEqual(['1', '4', '3'])
})

test('a rubber band selects the nodes that it reaches, and a press beside the map none', async () => {
  const { branches, at, selected } = await openMap()
  // Begins to the right of the first branch and above its middle, so that the press hits no node.
  // The band then covers the right corners of both branches, and one corner is enough.
  const start = { x: at(branches[0], 1).x + 60, y: at(branches[0]).y - 40 }
  await pointer.dragAlong([start, at(branches[0]), at(branches[1], 0.9)])
  expect(selected()).toEqual(['1', '2'])
  await pointer.click(start)
  expect(selected()).toEqual([])
})

test('a dragged node goes to the other side of the root, and back in one step', async () => {
  const { topic, branches, at, history } = await openMap()
  const [first] = branches
  const root = at(topic.rootId)
  const isLeft = () => topic.getNodeRect(first)!.x < 0
  await pointer.press(at(first))
  for (const x of [root.x, root.x - 150, root.x - 200]) {
    await pointer.drag({ x, y: root.y })
    // Moves are taken up every 30 ms.
    await new Promise((resolve) => setTimeout(resolve, 40))
  }
  // The release counts only where a drop place is known, so the test waits until one is shown.
  await expect.poll(() => document.querySelector('.topic-drop-place')).toBeTruthy()
  await pointer.release({ x: root.x - 200, y: root.y })
  expect(isLeft()).toBe(true)
  await expect.poll(() => document.querySelector('.topic-drag-node')).toBeNull()
  history.undo()
  expect(isLeft()).toBe(false)
})

test('while playing, each click on the switch may show one more branch', async () => {
  const { texts } = await openMap('play', { expandBehavior: ExpandBehavior.ByNode })
  const shownAfterClick = () => {
    document.querySelector<HTMLElement>('.mind-switch-expand')!.click()
    // The root is always shown and is not counted.
    return texts().length - 1
  }
  const shown: number[] = []
  for (let click = 0; click < 6; click++) {
    shown.push(shownAfterClick())
    // Lets the page catch up before the next click, which looks up the switch anew.
    await expect.poll(() => document.querySelectorAll('.topic-node')).toHaveLength(shown.at(-1)! + 1)
  }
  // The first click hides all four branches, the next four show one more each, and the sixth hides
  // them again.
  expect(shown).toEqual([0, 1, 2, 3, 4, 0])
})
