/*
 * Checks what a paste leaves in a document for several kinds of clipboard content. The events are
 * real ones with a DataTransfer of their own, and paste passes them on together with the isPlain
 * flag, which is reset after each test. The results are read back from the document as text,
 * markers or font weight.
 */
import { afterEach, expect, test } from 'vitest'
import { ClipboardHelper } from '../clipboard/ClipboardHelper'
import { SaveInfoConverter } from '../saving/SaveInfoConverter'
import { CaretOffset } from '../text/offsets'
import type { MarkerStyle } from '../values/enums'
import { DocumentManager } from './DocumentManager'
import { PasteText } from './pasteText'
import { documentOf, textOf } from '../testing/documentOf'

const clipboard = (data: Record<string, string>) => {
  const event = new ClipboardEvent('paste', { clipboardData: new DataTransfer() })
  for (const [format, text] of Object.entries(data)) event.clipboardData!.setData(format, text)
  return event
}

const secret = 'secret: '
// The rule is registered once for all tests here, so just texts with this prefix meet it.
ClipboardHelper.RegisterPaintTextFilterRule((text) => text.startsWith(secret))

let isPlain = false
afterEach(() => (isPlain = false))
const paste = (document: DocumentManager, event: ClipboardEvent) =>
  PasteText({ DocumentManager: document, IsOnlyPastePlainText: isPlain }, event)

// In each case "abc" is selected beforehand, so the expected text shows whether the selection was
// replaced, cleared or left alone.
for (const [what, data, expected] of [
  ['text replaces the selection', { 'text/plain': 'x\ny' }, 'x\r\ny'],
  ['a picture leaves it alone', { 'image/png': '...' }, 'abc'],
  ['refused text clears it', { 'text/plain': `${secret}x` }, ''],
  ['markup goes before plain text', { 'text/plain': 'plain', 'text/html': '<p>rich</p>' }, 'rich'],
] as [string, Record<string, string>, string][]) {
  test(what, () => {
    const document = documentOf('abc')
    document.SelectAll()
    paste(document, clipboard(data))
    expect(textOf(document)).toBe(expected)
  })
}

test('a list paragraph keeps its marker when a text is refused', () => {
  const document = documentOf('abc')
  document.SetMarker('Circle')
  // Here there is a caret in place of a selection, so the refused text is an edit that puts in
  // nothing, and it must not cost the paragraph its marker.
  document.MoveCaret(CaretOffset.Default)
  paste(document, clipboard({ 'text/plain': `${secret}x` }))
  expect(document.PropertyManager.GetParagraphProperty(0).HasMarker).toBe(true)
})

test('words pasted into a list item leave it one, and an empty paragraph takes their look', () => {
  const pasted = clipboard({ 'text/html': '<ol><li>x</li></ol>' })
  // Circle makes the target a list item already, and it stays one. With None the empty paragraph
  // takes the numbering of the pasted list.
  const markers = ['Circle', 'None'].map((marker) => {
    const document = documentOf('')
    document.SetMarker(marker as MarkerStyle)
    paste(document, pasted)
    return SaveInfoConverter.ToMarkerStyle(document.PropertyManager.GetParagraphProperty(0).MarkerProperty)
  })
  expect(markers).toEqual(['Circle', 'Decimal'])
})

test('text copied in one editor arrives with its formatting, unless only plain text is wanted', () => {
  const source = documentOf('abc')
  source.SelectAll()
  source.SetFontWeight('Bold')
  // The event starts empty: the copy below fills it, and both pastes then read from it.
  const event = clipboard({})
  ClipboardHelper.CreateDataObjectFromSelection(event, { DocumentManager: source })

  const weights = [false, true].map((plain) => {
    isPlain = plain
    // Each paste gets a new document, so the bold of the first can't show up in the second.
    const target = documentOf('')
    paste(target, event)
    expect(textOf(target)).toBe('abc')
    return target.PropertyManager.GetRunProperty(0).FontWeight
  })
  expect(weights).toEqual(['Bold', 'Normal'])
})
