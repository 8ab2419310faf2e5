/*
 * Drives live editors in a browser with keys, compositions and clipboard events, then reads back
 * the text, caret, formatting, emitted events and drawn elements. The helpers press, compose and
 * commit take no editor: a test opens one with editText first, and input is expected in the one
 * opened last. Some tests dispatch DOM events on the editor's EditContainer themselves.
 */
import { afterEach, describe, expect, test } from 'vitest'
import { ClipboardHelper } from '../clipboard/ClipboardHelper'
import { closeEditors, commit, compose, editText, press } from '../testing/editorFixture'
import type { TextEditor } from './TextEditor'

afterEach(closeEditors)

const caretOf = ({ CaretInfo }: TextEditor) => CaretInfo.CurrentCaretOffset

/**
 * The returned array goes on filling as events come, so call this before the input and read the
 * array afterwards.
 */
function hear(editor: TextEditor, ...events: string[]) {
  const heard: string[] = []
  for (const event of events) editor.on(event, () => heard.push(event))
  return heard
}

test('a key puts its char in the text and the caret behind it', async () => {
  const editor = editText('')
  const all = [
    'DocumentChanging',
    'TextCharsChanged',
    'DocumentSizeChangedEvent',
    'RenderCompletedEvent',
    'TextChanged',
  ]
  const heard = hear(editor, ...all)
  await press('a')
  expect(editor.Text).toBe('a')
  // Order counts as well as content: each of the five must come exactly once, in this sequence.
  expect(heard).toEqual(all)
  expect(editor.TextArea.EditContainer.value).toBe('')
  expect(editor.CaretInfo.Bounds).toMatchObject({ Width: 1, X: editor.GetRunBoundsBySegment(0, 1).first().Right })
})

test('Enter splits a paragraph, and Backspace joins it again', async () => {
  const editor = editText('abcd')
  await press('ArrowLeft')
  await press('ArrowLeft')
  await press('Enter')
  expect(editor.Text).toBe('ab\r\ncd')
  // In Text the break takes indexes 2 and 3 and "c" stands at 4, yet the caret reads Offset 3. The
  // number alone doesn't show the paragraph, so the flag is checked with it.
  expect(caretOf(editor)).toMatchObject({ Offset: 3, IsAtParagraphStart: true })
  await press('Backspace')
  expect(editor.Text).toBe('abcd')
})

describe('a composition', () => {
  test('is shown while it goes on, and is one change to the owner', async () => {
    const editor = editText('a')
    const heard = hear(editor, 'DocumentChanging')
    for (const text of ['n', 'ni']) {
      await compose(text)
      expect(editor.Text).toBe(`a${text}`)
    }
    expect(editor.DocumentManager.PropertyManager.GetRunProperty(1).Underline).toBe('InputUnderline')
    expect(heard).toEqual([])
    await commit('你')
    expect(editor.Text).toBe('a你')
    expect(editor.DocumentManager.PropertyManager.GetRunProperty(1).Underline).toBe('None')
    expect(editor.CurrentRunProperty.Underline).toBe('None')
    expect(heard).toEqual(['DocumentChanging'])
  })

  test('that is cancelled leaves the bullet of its paragraph, and tells the owner', async () => {
    const editor = editText('')
    editor.DocumentManager.SetMarker('Circle')
    const heard = hear(editor, 'DocumentChanging')
    await compose('n')
    await compose('')
    expect(editor.Text).toBe('')
    // Replacing the empty segment at offset 0 with nothing takes a marker away, as a backspace
    // there does. A cancelled composition must not end in that same edit.
    expect(editor.CurrentParagraphProperty.HasMarker).toBe(true)
    expect(heard).toEqual(['DocumentChanging'])
  })

  test('stands in the text when its editor is left, and only once', async () => {
    const editor = editText('a')
    await compose('ni')
    // Leaving in mid-composition keeps the letters as plain text. The "b" pressed later must reach
    // the second editor alone, without another "ni".
    editor.IsEditable = false
    expect(editor.Text).toBe('ani')
    expect(editor.GetRichText().textLines[0].textRuns.map((run) => run.underline)).toEqual(['None'])
    const next = editText('')
    await press('b')
    expect([editor.Text, next.Text]).toEqual(['ani', 'b'])
  })

  test('of chars that the editor does not take leaves nothing', async () => {
    const editor = editText('a')
    editor.AcceptingTypeRegex = /[a-z]/g
    // These letters match the pattern, but 你 doesn't. The commit has to take "ni" out and put
    // nothing in its place, which leaves "a".
    await compose('ni')
    await commit('你')
    expect(editor.Text).toBe('a')
  })
})

test('a backspace that an input method kept to itself deletes after all', async () => {
  const editor = editText('abc')
  const field = editor.TextArea.EditContainer
  // Browsers report keyCode 229 for a key that an input method handles. No input event follows
  // here, so the editor must delete by itself, and the check polls because that may come after the
  // dispatch returns.
  for (const type of ['keydown', 'keyup']) field.dispatchEvent(new KeyboardEvent(type, { keyCode: 229, bubbles: true }))
  await expect.poll(() => editor.Text).toBe('ab')
})

test('copied text comes back with its formatting', async () => {
  // Cancelling a copy event makes the browser write the data set on the event instead of its own
  // selection. selectText is no standard field, and only copies that carry it are cancelled.
  const listener = (event: ClipboardEvent & { selectText?: unknown }) => event.selectText && event.preventDefault()
  document.addEventListener('copy', listener)
  const source = editText('abc')
  await press('Control+a')
  await press('Control+b')
  await press('Control+c', 'copy')
  document.removeEventListener('copy', listener)
  source.IsEditable = false
  const target = editText('')
  await press('Control+v', 'paste')
  expect(target.Text).toBe('abc')
  expect(target.DocumentManager.PropertyManager.GetRunProperty(0).FontWeight).toBe('Bold')
})

test('a text that another version copied is shown and can be edited', async () => {
  const editor = editText('')
  const run = { text: 'old', fontFamily: null, foreground: null, textEffects: null }
  const marker = { char: 'x', autoNumber: { autoNumberType: 'Newer', startAt: 1 } }
  // Pasting must get past the nulls and the unknown autoNumberType. The "s" typed afterwards shows
  // that editing and drawing still work.
  const line = { textRuns: [run], defaultRunProperty: run, textMarkerStyle: marker, lines: null, marginLeft: null }
  const clipboardData = new DataTransfer()
  clipboardData.setData(ClipboardHelper.InnerTextFormat, JSON.stringify({ text: null, textLines: [line] }))
  editor.TextArea.EditContainer.dispatchEvent(new ClipboardEvent('paste', { clipboardData }))
  await press('s')
  expect(editor.Text).toBe('olds')
  expect(document.querySelector('.text-container')!.textContent).toBe('olds')
})

test('of a text whose look only a newer version knows, the words are pasted', () => {
  const editor = editText('')
  const run = { text: 'new', textEffects: [{ type: 'Glow', radius: 5 }] }
  const clipboardData = new DataTransfer()
  clipboardData.setData(ClipboardHelper.InnerTextFormat, JSON.stringify({ textLines: [{ textRuns: [run] }] }))
  // Both formats carry the same word, so the result also shows that only one of them goes in:
  // "new", not "newnew".
  clipboardData.setData('text/plain', 'new')
  editor.TextArea.EditContainer.dispatchEvent(new ClipboardEvent('paste', { clipboardData }))
  expect(editor.Text).toBe('new')
})

describe('the history', () => {
  test('takes back typed chars one by one', async () => {
    const editor = editText('')
    for (const key of 'abc') await press(key)
    const seen: string[] = []
    for (const key of ['z', 'z', 'z', 'y']) {
      await press(`Control+${key}`)
      seen.push(editor.Text)
    }
    expect(seen).toEqual(['ab', 'a', '', 'a'])
  })

  test('takes back each toggle of a style', async () => {
    const editor = editText('ab')
    editor.DocumentManager.SetFontWeight('Bold', { startOffset: 0, length: 1 })
    const weights = () =>
      [0, 1].map((offset) => editor.DocumentManager.PropertyManager.GetRunProperty(offset).FontWeight)
    await press('Control+a')
    const seen: string[][] = []
    // The first toggle finds mixed weights and makes both chars bold, the second makes both
    // normal. The last undo must bring back the mix, so one weight for the whole selection would
    // not be enough to store.
    for (const key of ['b', 'b', 'z', 'z']) {
      await press(`Control+${key}`)
      seen.push(weights())
    }
    expect(seen).toEqual([
      ['Bold', 'Bold'],
      ['Normal', 'Normal'],
      ['Bold', 'Bold'],
      ['Bold', 'Normal'],
    ])
  })
})

test('a selection of all is one box for each line, and hides the caret', async () => {
  const editor = editText('a\nabc\nab')
  await press('Control+a')
  // The boxes are found by their fill, so another selection colour would make this count zero.
  expect(document.querySelectorAll('.selection-layer svg[fill="#0078D7"] rect')).toHaveLength(3)
  expect(document.querySelector<HTMLElement>('.caret-layer')!.style).toMatchObject({ visibility: 'hidden' })
  expect(editor.Selection.Length).toBe(editor.CharCount)
})
