/*
 * Drives the selection with real pointer and touch events on a small stage of five shapes, two of
 * them grouped. A table of single presses covers what a press means in each mode and with each
 * selection before it. Further tests cover drags, bands, suspensions, turned shapes, undo and
 * touch. `open` builds the stage anew for each test and leaves it in the shared `stage`, which is
 * closed afterwards.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { IElementService } from '../../kernel/ids/IElementService'
import { IGroupService } from '../../kernel/ids/IGroupService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { os } from '../../kernel/utils/os'
import { pointer } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { recordStep } from '../history/recordStep'

let stage: Awaited<ReturnType<typeof pointerStage>>
// Runs after a failed test as well, so no stage is left in the document for the next one.
afterEach(() => stage.close())

/**
 * From left to right two single shapes, the second one locked, and a group of two with a gap between them. A large
 * shape lies under the group.
 */
async function open(editMode: 'play' | 'edit' = 'edit') {
  // Ids follow the order of this list, from `element-1` to `element-5`, and later shapes lie on
  // top. The large one covers 480 to 980 across and 80 to 380 down, and so lies under both members
  // and the gap.
  stage = await pointerStage(editMode, [
    { x: 100, y: 100 },
    { x: 300, y: 100, isLocked: true },
    { x: 480, y: 80, width: 500, height: 300 },
    { x: 500, y: 100 },
    { x: 700, y: 100 },
  ])
  const selection = stage.get(ISelectionService)
  stage.get(IGroupService).group(['element-4', 'element-5'])
  // Grouping leaves the new group selected, which is how its id is found; the selection is then
  // cleared so that tests start from nothing.
  const [groupId] = selection.getSelectedElementIds()
  selection.clearActiveElements()
  /** Groups get ids of their own. */
  const selected = () => selection.getSelectedElementIds().map((id) => (id === groupId ? 'group' : id))
  // Translates the other way from `selected`, so tests can write `group` without knowing the real
  // id.
  const select = (ids: readonly string[]) =>
    selection.setSelectedElementIds(ids.map((id) => (id === 'group' ? groupId : id)))
  return { ...stage, selection, groupId, selected, select }
}

/**
 * Points in slide units, which `at` turns into points of the page.
 */
const single = [150, 150] as const
const locked = [350, 150] as const
const member = [550, 150] as const
const otherMember = [750, 150] as const
const gap = [650, 150] as const
const nothing = [150, 500] as const
const control = { holding: 'control' } as const
const right = { button: 'right' } as const

// Each row holds what is pressed, the mode, the selection before, the point, the options of the
// click and the selection expected after the release.
for (const [what, mode, before, point, options, after] of [
  ['a shape selects it', 'edit', ['group'], single, {}, ['element-1']],
  ['nothing selects nothing', 'edit', ['element-1'], nothing, {}, []],
  ['nothing while adding keeps the selection', 'edit', ['element-1'], nothing, control, ['element-1']],
  ['another shape while adding adds it', 'edit', ['element-2'], single, control, ['element-2', 'element-1']],
  ['a selected shape while adding takes it away', 'edit', ['element-2', 'element-1'], locked, control, ['element-1']],
  ['a locked shape selects it while editing', 'edit', [], locked, {}, ['element-2']],
  ['a locked shape passes it over while playing', 'play', [], locked, {}, []],
  ['a member selects the group', 'edit', [], member, {}, ['group']],
  ['a member of the selected group goes into it', 'edit', ['group'], member, {}, ['element-4']],
  ['a member of the selected group stays outside while playing', 'play', ['group'], member, {}, ['group']],
  ['a selected group for its menu keeps it', 'edit', ['group'], member, right, ['group']],
  ['a second member while adding adds it', 'edit', ['element-4'], otherMember, control, ['element-4', 'element-5']],
  ['a shape while adding to members takes their group', 'edit', ['element-4'], single, control, ['element-1', 'group']],
  ['the gap of a group goes to what lies under it', 'edit', [], gap, {}, ['element-3']],
] as const)
  test(`pressing ${what}`, async () => {
    const { selected, select, at } = await open(mode)
    select(before)
    // A long press means something else, and a busy machine makes any press long.
    vi.useFakeTimers({ toFake: ['Date'] })
    // The clock stands still, so the release measures 0 ms, well under the 500 that a click on a
    // member may last. Only `Date` is faked, and real timers go on running.
    await pointer.click(at(point[0], point[1]), options)
    vi.useRealTimers()
    expect(selected()).toEqual(after)
  })

// The pointer returns to where it started, so its end point alone looks like a click. As the press
// hit something, the service follows no mouse moves, and `isClick` has to notice the detour.
test('a quick drag of a selected group keeps the group selected', async () => {
  const { selected, select, at } = await open()
  select(['group'])
  await pointer.dragAlong([at(...member), at(member[0] + 40, member[1] + 40), at(...member)])
  expect(selected()).toEqual(['group'])
})

test('selecting rests until the last one who wants it so has ended', async () => {
  const { selected, select, selection } = await open()
  // Two suspensions overlap. Ending one and calling `enableSelection` must not be enough; only
  // after the second has ended does selecting work again.
  const [crop, drawing] = [selection.suspendSelection(), selection.suspendSelection()]
  drawing.dispose()
  selection.enableSelection()
  select(['group'])
  expect(selected()).toEqual([])
  crop.dispose()
  select(['group'])
  expect(selected()).toEqual(['group'])
})

test('a band takes what it touches, and not what it is drawn within', async () => {
  const { selected, at, selection } = await open()
  selection.setSelectedElementIds(['element-3'])
  const band = () => document.querySelector('.orvu-select-range')
  // Starts on an empty spot, which drops `element-3` from the selection and allows a band.
  await pointer.press(at(50, 300))
  await pointer.drag(at(350, 150))
  // The band was drawn up and to the right, from 50,300 to 350,150, so its corner is 50,150 and
  // its size 300 by 150.
  await expect.poll(() => band()?.getBoundingClientRect()).toMatchObject({ ...at(50, 150), width: 300, height: 150 })
  await pointer.release(at(350, 150))
  // Neither shape lies wholly inside the band; its edge crossing them is enough.
  expect(selected()).toEqual(['element-1', 'element-2'])
  // After the release the slot gets a band of no size, and the element goes away.
  await expect.poll(band).toBeNull()
  // From 850 to 900 across, the band lies wholly within the large shape and crosses no edge. With
  // a width of 500 it passes the right edge at 980 and takes the shape.
  expect(selection.getTargetByRange({ x: 850, y: 200, width: 50, height: 50 })).toEqual([])
  expect(selection.getTargetByRange({ x: 850, y: 200, width: 500, height: 50 })).toEqual(['element-3'])
})

test('the outline of a turned shape counts, not the box around it', async () => {
  const { selection, get } = await open()
  get(IElementService).updateRotation('element-1', 45)
  // Above the top edge at 100, where only the corner of the turned shape reaches.
  expect(selection.getTargetByPoint(150, 82)).toBe('element-1')
  // Just inside the corner of the unturned shape, which the turned one no longer covers.
  expect(selection.getTargetByPoint(103, 103)).toBeUndefined()
  // Passes the cheap look at the box but must fail on the outline. For a side of 100 the turned
  // edge runs along x + y of about 229, and the far corner of the band only reaches 220.
  expect(selection.getTargetByRange({ x: 80, y: 80, width: 30, height: 30 })).toEqual([])
})

test('the selection follows what happens to its elements, and only changes are told', async () => {
  const { selection, select, get } = await open()
  const changed = vi.fn()
  selection.onSelectedElementChange(changed)
  select(['element-1', 'group'])
  // The same list in the same order again, which must not be told.
  select(['element-1', 'group'])
  expect(changed).toHaveBeenCalledOnce()

  get(IElementService).setElementShow('element-1', false)
  // The fourth entry of the slide is the group, since its members are no longer listed by
  // themselves.
  expect(changed.mock.lastCall![0]).toMatchObject({
    newSelectedElementIds: [stage.get(ISlideService).getElementIds()[3]],
  })
  // While switched off, even clearing is ignored, so the group stays selected.
  selection.disableSelection()
  selection.clearActiveElements()
  expect(selection.getSelectedElementIds()).toHaveLength(1)
})

test('when a group comes back by undo, it is selected in the place of its members', async () => {
  const { selected, select, groupId, get } = await open()
  select(['group'])
  // Recorded as a step, so that `undo` has something to take back. Ungrouping leaves the former
  // members selected.
  recordStep(() => get(IGroupService).unGroup(groupId))
  expect(selected()).toEqual(['element-4', 'element-5'])
  // Both members are selected when the group returns, so they are the whole group and its id takes
  // their place.
  get(IHistoryService).undo()
  expect(selected()).toEqual(['group'])
})

test('on a mobile system a tap selects when it ends, and a moved finger selects nothing', async () => {
  const { selected, select, at } = await open()
  vi.spyOn(os, 'isMobile', 'get').mockReturnValue(true)
  const target = document.querySelector('.orvu-slide')!
  const touch = (type: string, x: number, y: number) => {
    const point = at(x, y)
    const finger = new Touch({
      identifier: 1,
      target,
      clientX: point.x,
      clientY: point.y,
      pageX: point.x,
      pageY: point.y,
    })
    // A lifted finger is no longer among `touches` and is found only in `changedTouches`.
    const touches = type === 'touchend' ? [] : [finger]
    target.dispatchEvent(new TouchEvent(type, { touches, changedTouches: [finger], bubbles: true, cancelable: true }))
  }
  try {
    touch('touchstart', ...single)
    // Nothing is selected yet, because the touch may still become a move.
    expect(selected()).toEqual([])
    touch('touchend', ...single)
    expect(selected()).toEqual(['element-1'])

    select([])
    touch('touchstart', ...single)
    // Ten units are enough: any move marks the touch, even though it still ends on the same shape.
    touch('touchmove', 160, 160)
    touch('touchend', 160, 160)
    expect(selected()).toEqual([])
  } finally {
    // The mocked system would otherwise reach later tests when an expectation fails.
    vi.restoreAllMocks()
  }
})
