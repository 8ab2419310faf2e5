/*
 * Cuts a stretch of one paragraph into runs for saving: neighbouring text chars of equal format
 * share a run, and each embedded element gets its own.
 */
import type { DocumentManager } from '../editing/DocumentManager'
import { TextChar } from '../text/chars'
import { ExtCharSaveInfo, type ParagraphSaveInfo, type RunSaveInfo } from './saveRecords'
import { SaveInfoConverter } from './SaveInfoConverter'

/** The record of a paragraph's chars from `start` to `end`, counted within the paragraph, the end excluded. */
export function GetParagraphSaveInfo(
  { CharsManager, PropertyManager }: Pick<DocumentManager, 'CharsManager' | 'PropertyManager'>,
  paragraphIndex: number,
  start: number,
  end: number,
): ParagraphSaveInfo {
  const property = PropertyManager.GetParagraphProperty(paragraphIndex)
  const record = SaveInfoConverter.ToParagraphPropertyToSaveInfo(property)
  record.textRuns = []
  // The index counts from 0, the node number from 1.
  const paragraphStart = CharsManager.ParagraphTree.GetParagraphNodeByNumber(paragraphIndex + 1).StartOffset
  const chars = CharsManager.Chars.asArray()
  const formats = PropertyManager.RunProperties.asArray()

  // From here on offsets count within the document: in a paragraph that begins at 10, a `start` of
  // 2 gives 12. An empty range leaves `textRuns` empty.
  let offset = paragraphStart + start
  while (offset < paragraphStart + end) {
    const runProperty = PropertyManager.GetRunProperty(offset)
    const run: RunSaveInfo = SaveInfoConverter.ToRunPropertyToSaveInfo(runProperty)
    record.textRuns.push(run)

    const char = chars[offset]
    if (!(char instanceof TextChar)) {
      const extension = new ExtCharSaveInfo()
      extension.rawData = char.RawData
      run.text = char.RawText ?? ''
      run.extensions = [extension]
      offset++
      continue
    }
    // Joined at once: of a text that grows char by char the browser keeps every step.
    const texts: string[] = []
    // The same entry as the char before settles it without a lookup; otherwise the formats are
    // compared by value.
    const isAlike = () =>
      formats[offset] === formats[offset - 1] || PropertyManager.GetRunProperty(offset).Equals(runProperty)
    // The first char is known to fit, so `isAlike` is first asked when `offset - 1` lies in this
    // run.
    do {
      texts.push(chars[offset].TextCharObject)
      offset++
    } while (offset < paragraphStart + end && chars[offset] instanceof TextChar && isAlike())
    run.text = texts.join('')
  }

  const { MarkerProperty } = property
  // The layout works the number out again.
  if (MarkerProperty?.AutoNumber && record.textMarkerStyle) record.textMarkerStyle.char = ''
  // Takes the sign before the next line drops it: -36 is written as "Hanging" and 36, while 0
  // counts as "FirstLine".
  record.indentType = record.indent < 0 ? 'Hanging' : 'FirstLine'
  record.indent = Math.abs(record.indent)
  return record
}
