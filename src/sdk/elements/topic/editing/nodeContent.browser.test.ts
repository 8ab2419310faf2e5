/*
 * Drives a whole mind map in a real browser, to check what happens to the contents of its nodes
 * and its relation lines. Each test opens a fresh map through `openMap`, acts on it by controller
 * calls or by real pointer and keyboard input, and then reads the result from the model, the
 * layout or the page. The model is compared at once, while what depends on rendering is polled.
 * Several tests also undo their changes, to count the steps that were recorded.
 */
import { afterEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { recordStep } from '../../../editing/history/recordStep'
import type { Point } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { IHistoryService } from '../../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import type { ColorBrush } from '../../../model/brushes'
import { pointer } from '../../../testing/pointer'
import { pointerStage } from '../../../testing/pointerStage'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { PictureComponent } from '../../picture/PictureComponent'
import { topicCreator } from '../create/topicCreator'
import { MindType, NodeDropType } from '../records/topicRecords'
import { relationLabelBox } from '../relations/relationBoxes'
import { TopicComponent } from '../TopicComponent'
import type { TopicModel } from '../TopicModel'

/**
 * Set by `openMap` and called after each test, so that no stage is left over for the next one.
 */
let close: (() => void) | undefined
afterEach(() => close?.())

/** A new mind map whose first branch is selected. `at` is from the centre of its root. */
async function openMap(editMode: 'edit' | 'play' = 'edit', firstBranch: SaveRecord = {}) {
  const stage = await pointerStage(editMode, [], [TopicComponent, PictureComponent])
  close = stage.close
  const map: SaveRecord = { ...topicCreator(MindType.BrainMap), x: 400, y: 360 }
  // Merged in before the map is added, so the branch has its media or its mask from the first
  // rendering on.
  Object.assign(map.children[0], firstBranch)
  const { id, data, ctrlElement: topic } = stage.kernel.addElement(map) as unknown as TopicModel
  // The root and its four branches. Measuring or clicking nodes makes sense only once they are on
  // the page.
  await expect.poll(() => document.querySelectorAll('.topic-node')).toHaveLength(5)
  stage.get(ISelectionService).setSelectedElementIds([id])
  const branchIds = map.children.map(({ nodeId }: SaveRecord) => nodeId)
  topic.setSelectNodes([branchIds[0]])
  // Node rectangles are measured from the centre of the root, as are the points given to `at`.
  const centreOf = (nodeId: string) => {
    const { x, y, width, height } = topic.getNodeRect(nodeId)!
    return { x: x + width / 2, y: y + height / 2 }
  }
  return {
    topic,
    branchIds,
    history: stage.get(IHistoryService),
    data,
    // The map stands at 400, 360 on the stage, so a point seen from the root is shifted by that
    // much.
    at: ({ x, y }: Point) => stage.at(400 + x, 360 + y),
    nodeAt: (nodeId: string) => stage.at(400 + centreOf(nodeId).x, 360 + centreOf(nodeId).y),
  }
}

/**
 * One medium for each of the two name fields. The picture's name has two dots, to show that only
 * the part after the last one counts as the ending.
 */
const picture = { _type: 'Picture', id: 'p1', pictureName: 'a.b.png', width: 10, height: 10 }
const sound = { _type: 'Audio', id: 's1', mediaName: 'song.mp3', width: 10, height: 10 }

test('a format reaches the texts of all selected nodes in one step', async () => {
  const { topic, branchIds, history } = await openMap()
  const chosen = branchIds.slice(0, 2)
  const sizes = () => chosen.map((id: string) => topic.getBox(id)!.title!.textLines[0].textRuns[0].fontSize)
  topic.setSelectNodes(chosen)
  // Both nodes change within one recorded step, so the single undo below has to bring both back to
  // 27.
  recordStep(() => topic.setEditableProperty({ fontSize: 40 }))
  expect(sizes()).toEqual([40, 40])
  expect(topic.getEditableProperty()).toMatchObject({ fontSize: 40, hasSelectedMultiple: true, type: 'MindMap' })
  // The height follows only after the larger text has been laid out, hence the polling.
  await expect.poll(() => topic.getNodeRect(chosen[0])!.height).toBeGreaterThan(50)
  history.undo()
  expect(sizes()).toEqual([27, 27])
  await expect.poll(() => topic.getNodeRect(chosen[0])!.height).toBeLessThan(50)
})

test('formats and effects reach all texts of a map of which no node is selected', async () => {
  const { topic, history } = await openMap()
  topic.setSelectNodes([])
  recordStep(() => topic.setEditableProperty({ fontSize: 40 }))
  topic.addShadow('DropShadowDown')
  // One string per node, such as '40 TextShadow'. A second effect on the same text would show up
  // in it as well.
  const looks = topic.getLayout().nodeList.map(({ title }) => {
    const [{ fontSize, textEffects = [] }] = title!.textLines[0].textRuns
    return `${fontSize} ${textEffects.map(({ _type }) => _type).join()}`
  })
  expect(looks).toEqual(Array(5).fill('40 TextShadow'))
  // One step for the font size and one for the shadow, however many nodes they reached.
  expect(history.getUndoStackLength()).toBe(2)
})

test('a text whose formats are cleared looks like that of a new node in its place', async () => {
  const { topic, branchIds } = await openMap()
  const [first, second, third] = branchIds
  const looksOf = (nodeIds: string[]) =>
    nodeIds.map((nodeId) => {
      const [{ fontSize, foreground }] = topic.getBox(nodeId)!.title!.textLines[0].textRuns
      return [fontSize, (foreground as ColorBrush).color]
    })
  topic.insertChild(first)
  // The new child is selected after it is inserted, which is how its id is found. The summary's id
  // is read the same way below.
  const [child] = topic.getSelectedIds()
  topic.setSelectNodes([second])
  topic.addSummary()
  const [summary] = topic.getSelectedIds()
  // Moves a first-level branch one level down. Its cleared text must then look like that of its
  // new level, 24 and not 27.
  topic.appendNode([third], { type: NodeDropType.child, targetId: first }, { x: 0, y: 0 })
  topic.setSelectNodes([])
  // The five nodes from the start, the child and the summary; the move adds none.
  await expect.poll(() => document.querySelectorAll('.topic-node')).toHaveLength(7)
  recordStep(() => topic.setEditableProperty({ fontSize: 40, foreground: 'rgb(255, 0, 0)' }))
  topic.clearTextFormat()
  // In turn the root, a first-level branch, an inserted child, the branch that was moved down, and
  // the summary.
  expect(looksOf([topic.rootId, first, child, third, summary])).toEqual([
    [32, 'rgba(63,84,130,1)'],
    [27, 'rgba(0,0,0,1)'],
    [24, 'rgba(51,51,51,1)'],
    [24, 'rgba(51,51,51,1)'],
    [24, 'rgba(51,51,51,1)'],
  ])
})

test('a map whose node is written on is cloned whole, and the clipboard gets the selected words', async () => {
  const { topic, data } = await openMap()
  // Every attempt calls `enterEdit` again, until a text editor is really active.
  await expect.poll(() => (topic.enterEdit(), textEditorManager.isAnyTextEditing())).toBe(true)
  expect([data.getCopyData()._type, data.getCloneData()._type]).toEqual(['Text', 'Topic'])
})

test('media are renamed and taken off a node, each as one step', async () => {
  const { topic, branchIds, history } = await openMap('edit', { contents: [sound, picture] })
  const names = () => [...document.querySelectorAll('.topic-media-name')].map(({ textContent }) => textContent)
  // Reads the full names from the model, while `names` reads what the page shows, without the
  // endings.
  const stored = () =>
    topic.getBox(branchIds[0])!.contents.map(({ mediaName, pictureName }) => mediaName ?? pictureName)
  expect(names()).toEqual(['song', 'a.b'])

  // The last button belongs to the picture, as the rows stand in the order of the contents.
  await userEvent.click(page.getByRole('button', { name: '重命名' }).last())
  await userEvent.fill(page.getByRole('textbox', { name: '名称' }), 'cat')
  await userEvent.keyboard('{Enter}')
  expect(stored()).toEqual(['song.mp3', 'cat.png'])
  await userEvent.click(page.getByRole('button', { name: '删除' }).first())
  expect(stored()).toEqual(['cat.png'])
  // The clicks on the buttons and in the input must leave the node selected.
  expect(topic.getSelectedIds()).toEqual([branchIds[0]])

  // One undo for the deletion and one for the renaming. With both taken back, the sound is there
  // again and the picture has its old name.
  history.undo()
  history.undo()
  expect(stored()).toEqual(['song.mp3', 'a.b.png'])
  await expect.poll(names).toEqual(['song', 'a.b'])
})

test('the name of a medium is written on after the focus was away for a moment', async () => {
  const { topic, branchIds } = await openMap('edit', { contents: [picture] })
  await userEvent.click(page.getByRole('button', { name: '重命名' }))
  const field = page.getByRole('textbox', { name: '名称' })
  await userEvent.fill(field, 'ca')
  // The blur saves 'ca' and ends the renaming, and the focus starts it again. Nothing is awaited
  // in between, so that both happen in one go.
  const line = field.element() as HTMLElement
  line.blur()
  line.focus()
  // The letter has to land behind 'ca' in the same field. Were the field gone, the name would stay
  // 'ca.png'.
  await userEvent.keyboard('t{Enter}')
  expect(topic.getBox(branchIds[0])!.contents[0].pictureName).toBe('cat.png')
})

test('a line is drawn from a node to another one, bent by its label, and let go of at its end', async () => {
  const { topic, branchIds, history, nodeAt, at } = await openMap()
  const [first, , , last] = branchIds
  const relation = () => topic.getLayout().relations[0]
  topic.fireCreateRelationEvent()
  // Over an empty place the line already follows the pointer from the selected node. While it is
  // being drawn, the map itself can't be moved.
  await pointer.hover(at({ x: -100, y: 200 }))
  await expect.poll(() => document.querySelector('.topic-relation path')).toBeTruthy()
  expect(topic.canMove()).toBe(false)
  await pointer.click(nodeAt(last))
  expect(relation().relationals).toEqual([first, last])
  await expect.poll(() => document.querySelectorAll('.topic-relation circle')).toHaveLength(4)

  // The centre of the label, from the root's centre like the points for `at`.
  const labelAt = () => {
    const { left, top, contentWidth, contentHeight } = relationLabelBox(relation())
    return { x: left + contentWidth / 2, y: top + contentHeight / 2 }
  }
  const before = labelAt()
  // Pulling the label to the right bends the line, and the label has to come along by more than
  // 40.
  await pointer.dragAlong([at(before), at({ x: 350, y: 30 }), at({ x: 400, y: 40 })])
  expect(labelAt().x).toBeGreaterThan(before.x + 40)

  const end = relation().curve[3]
  // The handle must be drawn at the line's end and lie on top there, or the drag would press
  // something else.
  const isHandleAt = ({ x, y }: Point) => document.elementFromPoint(x, y) instanceof SVGCircleElement
  await expect.poll(() => isHandleAt(at(end))).toBe(true)
  await pointer.dragAlong([at(end), at({ x: 300, y: 250 }), at({ x: 300, y: 260 })])
  // Let go of over an empty place, the line keeps only its first node, and its end stays where the
  // pointer left it.
  expect(relation().relationals).toEqual([first])
  expect(relation().curve[3].y).toBeCloseTo(260, 0)
  // Drawing, bending and letting go are one step each, so three undos remove the line altogether.
  for (let step = 0; step < 3; step++) history.undo()
  expect(relation()).toBeUndefined()
  await expect.poll(() => document.querySelector('.topic-relation')).toBeNull()
})

test('while playing, a click uncovers a masked node', async () => {
  const { topic, branchIds, nodeAt } = await openMap('play', { erasable: true })
  const [masked] = branchIds
  await pointer.click(nodeAt(masked))
  // The click is stored in the node itself, and the mask goes from the page once that is rendered.
  expect(topic.getBox(masked)!.erasable).toBe(false)
  await expect.poll(() => document.querySelector('.topic-mask')).toBeNull()
})
