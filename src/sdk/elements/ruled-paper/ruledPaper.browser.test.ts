/*
 * Tries ruled paper on a real stage in the browser: growing, clicking and dragging, the filter on
 * what is typed, and the keyboard on the screen. Each test calls showPaper once, which fills the
 * shared stage, and then works with the small readers it returns. They read the model afresh at
 * each call, so they can be compared before and after a step.
 */
import '../../play/fonts/handwriting.css'
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { pointer } from '../../testing/pointer'
import { pointerStage } from '../../testing/pointerStage'
import { commit, compose, press } from '../../text-engine/testing/editorFixture'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { RuledPaperComponent } from './RuledPaperComponent'
import { ruledPaperConstants } from './ruledPaperConstants'
import { ruledPaperCreator } from './ruledPaperCreator'
import type { RuledPaperModel } from './RuledPaperModel'

const { width, height, linePitch, sidePadding } = ruledPaperConstants

let stage: Awaited<ReturnType<typeof pointerStage>>
// Widths are measured from the text, and a fallback font would give other ones.
beforeAll(() => document.fonts.load('96px DravoEn'))
afterEach(() => stage.close())

/** One paper, twice its own size. */
async function showPaper(editMode: 'edit' | 'play', fields: { isLocked?: boolean } = {}) {
  // The sheet reaches from x 100 to 396. Its side padding of 36 is doubled too, so the text starts
  // at 172 and a press at 110 is beside it.
  const paper = { ...ruledPaperCreator({ x: 100, y: 20, width: 2 * width, height: 2 * height }), ...fields }
  stage = await pointerStage(editMode, [paper], [RuledPaperComponent])
  const { id, data, ctrlElement } = stage.elements[0] as unknown as RuledPaperModel
  // The editor is there only after rendering, and the readers below rely on it.
  await expect.poll(() => ctrlElement.getTextEditor()).toBeTruthy()
  return {
    history: stage.get(IHistoryService),
    text: () => data.get('richText').text,
    size: () => [data.get('width'), data.get('height')],
    place: () => [data.get('x'), data.get('y')],
    isEditing: () => textEditorManager.isTextEditable(id),
    textWidth: () => ctrlElement.getTextEditor()!.Width,
    /** In the margin beside the text. */
    point: stage.at(110, 100),
  }
}

test('the paper grows with what is written on it, in one step of the history each', async () => {
  const { point, text, size, textWidth, history } = await showPaper('edit')
  await pointer.click(point)
  await pointer.click(point)
  // Six keys make six steps in the history.
  for (const key of ['W', 'e', 'l', 'l', 'Enter', 'a']) await press(key)
  expect(text()).toBe('Well\r\na')
  // Both padding and text are doubled in width, and the height has one line pitch more.
  expect(size()).toEqual([2 * (textWidth() + 2 * sidePadding), expect.closeTo(2 * (height + linePitch))])
  // Takes back the letter and then the line break, which leaves the four steps of 'Well'.
  history.undo()
  history.undo()
  expect([text(), size()[1]]).toEqual(['Well', expect.closeTo(2 * height)])
  expect(history.getUndoStackLength()).toBe(4)
})

test('a click on the paper may tremble by 7 pixels, and a longer way moves it', async () => {
  const { point, isEditing, place } = await showPaper('edit')
  // Hides the imported key press within this test: here the pointer is held and dragged to the
  // right.
  const press = (distance: number) => pointer.dragAlong([point, { x: point.x + distance, y: point.y }])
  await pointer.click(point)
  const before = place()
  await press(7)
  expect([isEditing(), place()]).toEqual([true, before])
  // Ends the writing first, far from the paper, so that the longer drag starts from the same state
  // as the short one.
  await pointer.click(stage.at(1200, 700))
  await pointer.click(point)
  await press(9)
  // The paper moves by the whole 9 pixels, not just by what exceeds the tolerance.
  expect([isEditing(), place()]).toEqual([false, [before[0] + 9, before[1]]])
})

test('only English is written, and full-width marks become English ones', async () => {
  const { point, text, history } = await showPaper('edit')
  await pointer.click(point)
  await pointer.doubleClick(point)
  // The digit is dropped and the full-width comma becomes a plain one, which leaves 'a,b'.
  for (const key of ['a', '1', '，', 'b']) await press(key)
  await compose('ni')
  await commit('你')
  await compose('.')
  await commit('。')
  expect(text()).toBe('a,b.')
  // One undo takes back just the full stop.
  history.undo()
  expect(text()).toBe('a,b')
})

/** By what it writes, or by its icon. */
const keyOf = (face: string) =>
  [...document.querySelectorAll('.orvu-keyboard-item')].find(
    (key) => key.textContent === face || key.firstElementChild?.classList.contains(face),
  )

async function pressKeys(...faces: string[]) {
  // A key that is held repeats, and a busy machine holds it long.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  // Each key is looked up when its turn comes, since the keys on show change with the case and the
  // punctuation.
  for (const face of faces) {
    const { x, y, width: keyWidth } = keyOf(face)!.getBoundingClientRect()
    await pointer.click({ x: x + keyWidth / 2, y: y + 10 })
  }
  vi.useRealTimers()
}

for (const isLocked of [false, true])
  test(`a ${isLocked ? 'locked' : 'free'} paper is written on with the keyboard on the screen while playing`, async () => {
    const { point, text, isEditing } = await showPaper('play', { isLocked })
    await pointer.doubleClick(point)
    await expect.poll(() => keyOf('q')).toBeTruthy()
    // Writes 'H' in upper case, then 'ix', deletes the 'x' and adds the mark: 'Hi!'.
    await pressKeys('大/小写', 'H', '大/小写', 'i', 'x', 'icon-tool_ic_spell_delete', '标点', '!')
    await pressKeys('icon-tool_ic_english_enter', 'o')
    // A key of the real keyboard still works beside the one on the screen.
    await press('k')
    expect(text()).toBe('Hi!\r\nok')

    // A press outside both the paper and the keyboard ends the writing, and the keyboard then goes
    // away.
    await pointer.click(stage.at(1200, 700))
    expect(isEditing()).toBe(false)
    await expect.poll(() => keyOf('q')).toBeUndefined()
  })
