/*
 * Uses a mouse or a finger on an editor in a real page, then reads its caret and selection. The
 * tests name places by the number of chars before them, and behind turns that number into a point
 * in the page. A caret offset is one less than this number, so a click behind two chars gives
 * offset 1. Editors are closed after each test.
 */
import { afterEach, describe, expect, test } from 'vitest'
import { pointer } from '../../testing/pointer'
import { closeEditors, compose, editText } from '../testing/editorFixture'
import { engineOs } from '../values/engineOs'
import type { TextEditor } from './TextEditor'

afterEach(closeEditors)

/** In the page: the middle of the line, behind the first chars of a text in one paragraph. */
function behind(editor: TextEditor, count: number) {
  const { left, top } = editor.TextArea.Container.getBoundingClientRect()
  // The bounds count from the container, so its own place in the page is added below.
  const { Right } = editor.GetRunBoundsBySegment(count - 1, 1).first()
  return { x: left + Right, y: top + 20 }
}

/**
 * Start is where the selection began and End where it was dragged to, so a drag backwards gives
 * the greater number first.
 */
const selectionOf = ({ Selection }: TextEditor) => [Selection.StartOffset.Offset, Selection.EndOffset.Offset]

test('a press places the caret, and keeps the keys coming', async () => {
  const editor = editText('abcdef')
  await pointer.click(behind(editor, 2))
  expect(editor.CaretInfo.CurrentCaretOffset.Offset).toBe(1)
  // The focus has to be in this element for the next key to reach the editor.
  expect(document.activeElement).toBe(editor.TextArea.EditContainer)
  expect(editor.IsKeyboardFocus).toBe(true)
})

test('a drag along the line selects from the press to the pointer, back and forth', async () => {
  const editor = editText('abcdef')
  const start = behind(editor, 4)
  // The button stays down over both moves, so each selection is measured from the same offset 3.
  await pointer.press(start)
  const seen: number[][] = []
  for (const count of [5, 1]) {
    await pointer.drag({ x: behind(editor, count).x, y: start.y })
    seen.push(selectionOf(editor))
  }
  await pointer.release(start)
  expect(seen).toEqual([
    [3, 4],
    [3, 0],
  ])
})

test('Shift extends the selection, and the second button leaves it alone', async () => {
  const editor = editText('abcdef')
  await pointer.click(behind(editor, 2))
  await pointer.click(behind(editor, 5), { holding: 'shift' })
  // A click that moved the caret would leave it at offset 0; the selection from 1 to 4 has to
  // survive.
  await pointer.click(behind(editor, 1), { button: 'right' })
  expect(selectionOf(editor)).toEqual([1, 4])
})

// The composed "ni" stands at the end when the press comes. It has to stay there, not follow the
// caret to its new place, and the composition is over afterwards.
test('a press during a composition leaves every char in its place', async () => {
  const editor = editText('abcdef')
  await compose('ni')
  await pointer.click(behind(editor, 2))
  expect(editor.Text).toBe('abcdefni')
  expect(editor.IsInputMethodMode).toBe(false)
})

describe('a finger', () => {
  afterEach(() => (engineOs.isMobile = false))

  function touch(editor: TextEditor, type: string, count: number, down = 0) {
    const { x, y } = behind(editor, count)
    const target = editor.TextArea.Container
    const finger = new Touch({ identifier: 1, target, clientX: x, clientY: y + down })
    // A finger that has left the screen is no longer among the touches.
    const touches = type === 'touchend' ? [] : [finger]
    target.dispatchEvent(new TouchEvent(type, { touches, cancelable: true, bubbles: true }))
  }

  test('selects like the mouse, and drags the ends of a selection up to each other', () => {
    engineOs.isMobile = true
    const editor = editText('abcdef')
    // The three drags share one editor, so each starts from the selection before it. The first
    // selects from 1 to 4. The second takes hold of the end at 4 and brings it to 2. The third
    // pulls that end towards 0, but it stops at 2, one char from the start.
    const seen = [
      [2, 5],
      [5, 3],
      [3, 1],
    ].map(([from, to]) => {
      touch(editor, 'touchstart', from)
      touch(editor, 'touchmove', to, 3)
      touch(editor, 'touchend', to)
      return selectionOf(editor)
    })
    expect(seen).toEqual([
      [1, 4],
      [1, 2],
      [1, 2],
    ])
  })

  test('hits what it points at in an editor that is shown smaller', () => {
    const editor = editText('abcdef')
    // Read in the editor's own measure, before the page is scaled.
    const place = editor.GetRunBoundsBySegment(3, 1).first().Right
    document.body.firstElementChild!.setAttribute('style', 'transform: scale(0.5); transform-origin: 0 0')
    const target = editor.TextArea.Container
    const { left, top } = target.getBoundingClientRect()
    // At half size the edge of the char is half as far from the left. Taking the distance without
    // the scale would hit a place further to the front.
    const finger = new Touch({ identifier: 1, target, clientX: left + place / 2, clientY: top + 5 })
    target.dispatchEvent(new TouchEvent('touchstart', { touches: [finger], cancelable: true }))
    expect(editor.CaretInfo.CurrentCaretOffset.Offset).toBe(3)
  })
})

// The press must neither move the caret nor turn editing on.
test('a text that is only shown takes no press', async () => {
  const editor = editText('abcdef')
  editor.IsEditable = false
  const caret = editor.CaretInfo.CurrentCaretOffset.Offset
  await pointer.click(behind(editor, 2))
  expect([editor.CaretInfo.CurrentCaretOffset.Offset, editor.IsEditable]).toEqual([caret, false])
})
