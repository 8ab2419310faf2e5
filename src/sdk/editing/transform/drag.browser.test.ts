/*
 * Drags elements on a stage and compares where the services say they are with what is drawn, also
 * after undo, deletion and copying. Tests give places in slide units and let `at` turn them into
 * points for the pointer. `open` has to come first in each test: it sets the shared `stage`, which
 * `placeOf` reads and the hook closes. Shifts are counted from the point of the press, so an
 * expected place is the old one plus the last accepted point minus the first.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { IElementService } from '../../kernel/ids/IElementService'
import { IEventService } from '../../kernel/ids/IEventService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { ITransformService } from '../../kernel/ids/ITransformService'
import { recordStep } from '../history/recordStep'
import { pointer, tap } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'

let stage: Awaited<ReturnType<typeof pointerStage>>
const open = async (...options: Parameters<typeof pointerStage>) => (stage = await pointerStage(...options))
afterEach(() => stage.close())

const drawn = () => [...document.querySelectorAll('.orvu-element-position')]
/**
 * Reads the stored place, not the drawn one, rounded to tenths so that small fractions don't
 * matter.
 */
const placeOf = (id: string) => {
  const { x, y } = stage.get(IElementService).getPositionInfo(id)
  return [Math.round(x * 10) / 10, Math.round(y * 10) / 10]
}

test('an element is dragged with one press, and one undo brings it back', async () => {
  const { get, at } = await open('play', [{ x: 100, y: 100 }])
  const history = get(IHistoryService)
  const revoked = vi.fn()
  get(IEventService).on('stage.revoke', revoked)

  await pointer.press(at(120, 120))
  await pointer.drag(at(150, 130))
  await pointer.drag(at(170, 150))
  // During the drag the two differ: the box is drawn 50, 30 further on, while the data still hold
  // the old place until the release.
  expect(drawn()[0].getBoundingClientRect()).toMatchObject(at(150, 130))
  expect(placeOf('element-1')).toEqual([100, 100])
  await pointer.release(at(170, 150))
  expect(placeOf('element-1')).toEqual([150, 130])
  expect([get(ISelectionService).getSelectedElementIds(), history.getUndoStackLength()]).toEqual([['element-1'], 1])

  history.undo()
  expect(placeOf('element-1')).toEqual([100, 100])
  expect(revoked).toHaveBeenCalledOnce()
})

test('an element that is dragged off the stage stays where the pointer left it', async () => {
  const { at } = await open('play', [{ x: 100, y: 600 }])
  // The last point on the stage is 700, which is 50 below the press, so the element ends at 600 +
  // 50. The points at 725 and 760 are past the lower edge and are ignored.
  await pointer.dragAlong([at(150, 650), at(150, 700), at(150, 725), at(150, 760)])
  expect(placeOf('element-1')).toEqual([100, 650])
})

test('an element can not be dragged beside a slide that is narrower than the stage', async () => {
  const { get, at } = await open('play', [{ x: 100, y: 100 }])
  get(IStageService).resizeImmediately({ width: 1400, height: 720 })
  const margin = () => get(ISlideService).getSlidePosition().x - at(0, 0).x
  // The margin must exceed 20, so that the last point, 20 left of the slide, is still on the
  // stage. Then it is the slide's edge that stops the drag.
  await expect.poll(margin).toBeGreaterThan(20)
  const inSlide = (x: number) => at(margin() + x, 150)
  await pointer.dragAlong([inSlide(150), inSlide(100), inSlide(50), inSlide(-20)])
  // The element is held 50 from its left side, so the pointer at 50 puts it at 0. The point at -20
  // no longer counts.
  expect(placeOf('element-1')).toEqual([0, 100])
})

test('while editing, an element snaps to the margin of the slide, and a line shows it', async () => {
  const { get, at } = await open('edit', [{ x: 300, y: 320, width: 200 }])
  await pointer.press(at(400, 370))
  // The shift of -243, -20 would put the corner at 57, 300. The margin at 60 is near enough to
  // pull it over by 3.
  await pointer.drag(at(157, 350))
  await expect.poll(() => document.querySelectorAll('.orvu-auxiliary-lines line').length).toBe(1)
  const line = document.querySelector('.orvu-auxiliary-lines line')!
  // The line stands at the margin and runs 10 beyond the top and the bottom of the slide.
  expect(['x1', 'y1', 'x2', 'y2'].map((name) => Number(line.getAttribute(name)))).toEqual([60, -10, 60, 730])
  await pointer.release(at(157, 350))
  await expect.poll(() => document.querySelector('.orvu-auxiliary-lines')).toBeNull()

  const history = get(IHistoryService)
  expect(placeOf('element-1')).toEqual([60, 300])
  history.undo()
  expect(placeOf('element-1')).toEqual([300, 320])
  history.redo()
  expect(placeOf('element-1')).toEqual([60, 300])
})

test('a click that trembles moves nothing, and undo during a drag gives up the drag alone', async () => {
  const { get, at } = await open('edit', [{ x: 100, y: 100 }])
  const history = get(IHistoryService)
  // Two units each way are still a click, so nothing moves and no step is recorded.
  await pointer.dragAlong([at(150, 150), at(152, 152)])
  expect([placeOf('element-1'), history.getUndoStackLength()]).toEqual([[100, 100], 0])

  // This first drag ends at 300, 200 and leaves the one step that must survive the undo below.
  await pointer.dragAlong([at(150, 150), at(350, 250)])
  await pointer.press(at(350, 250))
  await pointer.drag(at(500, 400))
  history.undo()
  // The undo has already removed the drag's listeners, so this release must change nothing.
  await pointer.release(at(500, 400))
  expect([placeOf('element-1'), history.getUndoStackLength()]).toEqual([[300, 200], 1])
})

test('an element that is deleted while it is dragged comes back with one undo, where it was', async () => {
  const { get, at } = await open('edit', [{ x: 100, y: 100 }])
  await pointer.press(at(150, 150))
  await pointer.drag(at(300, 300))
  // The deletion cancels the drag before its data change, so the move and the release that follow
  // find no drag. That is why the undo brings the element back to 100, 100 and not to where the
  // pointer was.
  recordStep(() => get(ISlideService).deleteElements(['element-1']))
  await pointer.drag(at(400, 400))
  await pointer.release(at(400, 400))
  get(IHistoryService).undo()
  expect([get(ISlideService).getElementIds(), placeOf('element-1')]).toEqual([['element-1'], [100, 100]])
})

test('an element that is dragged back to its place stays there', async () => {
  const { get, at } = await open('play', [{ x: 100, y: 100 }])
  // The pointer ends where it was pressed, so the step contains no change and must not stay on the
  // undo stack.
  await pointer.dragAlong([at(150, 150), at(190, 190), at(150, 150)])
  expect(placeOf('element-1')).toEqual([100, 100])
  await expect.poll(() => drawn()[0].getBoundingClientRect()).toMatchObject(at(100, 100))
  expect(get(IHistoryService).getUndoStackLength()).toBe(0)
})

test('dragging texts marks none of their words, which the browser would drag the next time', async () => {
  const text = (x: number, y: number) => ({ _type: 'Text', x, y, richText: { text: '三年级数学' } })
  const { get, at } = await open('edit', [text(100, 100), text(100, 200)])
  // Each pass goes 100 to the right and dips to the height of the second text, where marking words
  // would spread. The second pass presses 100 further on because the text has moved there: 100 +
  // 100 + 100 = 300.
  for (const x of [110, 210]) await pointer.dragAlong([at(x, 110), at(x + 60, 210), at(x + 100, 110)])
  expect(String(getSelection())).toBe('')
  expect(placeOf('element-1')).toEqual([300, 100])
  expect(get(IHistoryService).getUndoStackLength()).toBe(2)
})

test('with the control key pressed during a drag, the element goes back and a copy follows', async () => {
  const { get, at } = await open('edit', [{ x: 100, y: 100, canClone: true }])
  const slide = get(ISlideService)
  await pointer.press(at(150, 150))
  await pointer.drag(at(250, 250))
  // The key comes only after the element has already moved, so it has to go back first.
  await pointer.drag(at(260, 260), { holding: 'control' })
  // Copies are made asynchronously and moves are ignored until they are there, so the test waits
  // before it goes on.
  await expect.poll(() => slide.getElementIds().length).toBe(2)
  await pointer.drag(at(350, 370), { holding: 'control' })
  await pointer.release(at(350, 370))

  const [, copyId] = slide.getElementIds()
  // The copy takes the whole shift since the press, 200 and 220, although it appeared only on the
  // way.
  expect([placeOf('element-1'), placeOf(copyId)]).toEqual([
    [100, 100],
    [300, 320],
  ])
  expect(get(ISelectionService).getSelectedElementIds()).toEqual([copyId])
  expect(get(IElementService).getCloneStatus(copyId)).toBe(false)
  // Making the copy and moving it are one step, so a single undo removes it.
  expect(get(IHistoryService).getUndoStackLength()).toBe(1)
  get(IHistoryService).undo()
  expect(slide.getElementIds()).toEqual(['element-1'])
  expect(get(ISelectionService).getSelectedElementIds()).toEqual([])
})

test('a copy that is ready only after the release is dropped', async () => {
  const { get, at } = await open('play', [{ x: 100, y: 100, canClone: true }])
  const elementService = get(IElementService)
  let allow = () => {}
  // The function given to a promise runs at once, so `allow` is already the real one when it is
  // called below.
  const isAllowed = new Promise<void>((resolve) => (allow = resolve))
  // Bound before the spy takes its place, or the mock would call itself.
  const prepare = elementService.getElementPastedData.bind(elementService)
  const prepared = vi.spyOn(elementService, 'getElementPastedData').mockImplementation(async (data) => {
    await isAllowed
    return prepare(data)
  })
  // In play mode an element that can be cloned needs no key. The first move asks for the copy, and
  // the release comes while that is still held back.
  await pointer.dragAlong([at(150, 150), at(250, 250), at(300, 300)])
  allow()
  await prepared.mock.results[0].value
  // One more frame gives the waiting drag time to go on, so that a copy added too late would be
  // seen.
  await new Promise(requestAnimationFrame)
  expect(get(ISlideService).getElementIds()).toEqual(['element-1'])
  // The element has not moved at all, since the move that asks for copies shifts nothing and the
  // next one is ignored.
  expect([placeOf('element-1'), get(IHistoryService).getUndoStackLength()]).toEqual([[100, 100], 0])
})

test('members of turned groups follow the pointer, and copies of them lie where they do', async () => {
  const { get, at } = await open(
    'edit',
    [100, 250, 400, 550].map((x) => ({ x, y: 300 })),
  )
  const groupAndTurn = (ids: string[], degrees: number) => {
    get(IGroupService).group(ids)
    // Grouping leaves the new group selected, which is how its id is found.
    const [groupId] = get(ISelectionService).getSelectedElementIds()
    get(IElementService).updateRotation(groupId, degrees)
    return groupId
  }
  const innerId = groupAndTurn(['element-1', 'element-2'], 90)
  groupAndTurn([innerId, 'element-3', 'element-4'], 30)

  const [x, y] = placeOf('element-1')
  const middle = (dx: number, dy: number) => at(x + 50 + dx, y + 50 + dy)
  const expectAt = (id: string, dx: number, dy: number) => {
    const { rotation, ...place } = get(IElementService).getPositionInfo(id)
    // The element itself was not turned; 120 is the sum of the inner group's 90 and the outer
    // one's 30.
    expect(rotation).toBeCloseTo(120)
    // Drags end on whole units.
    expect(Math.hypot(place.x - x - dx, place.y - y - dy)).toBeLessThan(1)
  }
  // With only the member selected, it is dragged alone and not its whole group.
  get(ISelectionService).setSelectedElementIds(['element-1'])
  await pointer.dragAlong([middle(0, 0), middle(33, 47)])
  expectAt('element-1', 33, 47)

  get(ISelectionService).setSelectedElementIds(['element-1'])
  await pointer.press(middle(33, 47))
  await pointer.drag(middle(43, 47), { holding: 'control' })
  // The outer group was the only element on the slide itself, so a count of 2 means that the copy
  // lies beside it and in no group.
  await expect.poll(() => get(ISlideService).getElementIds().length).toBe(2)
  await pointer.drag(middle(133, 47), { holding: 'control' })
  await pointer.release(middle(133, 47))
  expectAt('element-1', 33, 47)
  // Pressed at 33 and released at 133, the copy moves by 100 from its source at 33.
  expectAt(get(ISlideService).getElementIds()[1], 133, 47)
})

test('locked elements stay where they are while the others move', async () => {
  const { get, at } = await open('edit', [
    { x: 100, y: 100 },
    { x: 300, y: 100, isLocked: true },
  ])
  const moved = vi.fn()
  get(ITransformService).onElementEndMove(moved)
  get(ISelectionService).setSelectedElementIds(['element-1', 'element-2'])
  await pointer.dragAlong([at(150, 150), at(170, 350)])
  // The shift is 20, 200. The locked element is selected too but left out of the drag, so it also
  // gets no end event.
  expect([placeOf('element-1'), placeOf('element-2')]).toEqual([
    [120, 300],
    [300, 100],
  ])
  expect(moved.mock.calls).toEqual([[{ elementId: 'element-1', location: { x: 120, y: 300 } }]])
})

test('a tap on a touch screen is one press', async () => {
  const { get, at } = await open('play', [{ x: 100, y: 100 }])
  const started = vi.fn()
  get(ITransformService).onElementStartMove(started)
  // A browser may send mouse events after a touch; they must not start a second drag.
  await tap(at(150, 150))
  expect(started.mock.calls).toEqual([[['element-1']]])
  expect(get(ISelectionService).getSelectedElementIds()).toEqual(['element-1'])
})
