import { TextChar } from '../text/chars'
import { List } from '../values/collections'
import { LayoutConstants } from '../values/constants'
import { TextWrapping } from '../values/enums'
import type { LineProperty } from '../values/RichTextProperty'
import type { KnownLines } from './KnownLines'
import { LineInfo } from './lineRecords'
import type { ParagraphBase } from './ParagraphBase'
import type { ParagraphText } from './paragraphText'

/** Breaks a paragraph into lines. Those that are known from the last layout stay where the text is still the same. */
export function FillLineInfos(
  paragraph: ParagraphBase,
  text: ParagraphText,
  renderWidth: number,
  knownLines?: KnownLines | null,
): List<LineInfo> {
  const { ParagraphNode, PropertyManager, ParagraphTextBeforeData } = paragraph
  const { StartOffset, Length } = ParagraphNode
  const stored = takeStoredLines(paragraph)
  paragraph.HasStoredLines = !!stored && areLinesOf(Length, stored)
  if (!Length) return new List([new LineInfo()])
  // As they were saved, whatever their length is in the fonts at hand.
  if (paragraph.HasStoredLines) return stored!.select((line) => createLine(line.Length)).toList()

  const overflows = PropertyManager.TextWrapping === TextWrapping.WrapWithOverflow
  const width = PropertyManager.TextWrapping === TextWrapping.NoWrap ? LayoutConstants.MaxWidth : renderWidth
  const lines = new List(knownLines?.getLeading())
  let offset = lines.sum((line) => line.CharVisualsCount)
  let available = paragraph.GetRenderWidthInner(width, StartOffset + offset)
  while (offset < Length) {
    const following = offset ? knownLines?.getFollowing(Length - offset) : null
    if (following) {
      lines.pushRange(following)
      break
    }
    const length = findLineEnd(text, offset, available, overflows) - offset
    lines.push(knownLines?.getSame(lines.Count, length) ?? createLine(length))
    offset += length
    available = width - ParagraphTextBeforeData.NotFirstLineTextIndent
  }
  return lines
}

function createLine(charCount: number): LineInfo {
  const line = new LineInfo()
  line.LineProperty.Length = charCount
  return line
}

/** A loaded text keeps the line breaks that it was saved with until something in the paragraph changes. */
function takeStoredLines({ PropertyManager, ParagraphNode }: ParagraphBase): List<LineProperty> | null {
  const { ParagraphLineInfoRenderingData: waiting } = PropertyManager
  if (!waiting.any()) return null
  const index = ParagraphNode.ParagraphNumber - 1
  if (!waiting.containsKey(index)) return null
  const lines = waiting.get(index)
  waiting.remove(index)
  return lines
}

/** Whether stored lines hold each char of a text exactly once. */
function areLinesOf(length: number, lines: List<LineProperty>): boolean {
  let end = 0
  for (const { ParagraphOffset, Length } of lines) {
    if (ParagraphOffset !== end || !(Length > 0)) return false
    end += Length
  }
  return end === length
}

/**
 * Fills one line with the chars from an index on. A word with its punctuation stays whole while it fits on a line of its
 * own; ideographs, white space and embedded elements may end or begin a line. A line takes at least one char.
 */
function findLineEnd(
  { chars, lengths, wordEnds }: ParagraphText,
  start: number,
  available: number,
  overflows: boolean,
): number {
  let used = 0
  let index = start
  while (index < lengths.length) {
    const wordEnd = wordEnds[index]
    let end = used
    for (let next = index; next < wordEnd && end <= available; next++) end += lengths[next]
    // Unlike a char, an embedded element needs a little room to spare.
    const fits = chars[index] instanceof TextChar ? end <= available : end < available
    if (!fits && index > start) return index

    if (!fits && !overflows) return findCut(lengths, start, wordEnd, available)
    used = end
    index = wordEnd
  }
  return index
}

/** How much of a word that is longer than a line goes on it. */
function findCut(lengths: readonly number[], start: number, wordEnd: number, available: number): number {
  let index = start + 1
  let used = lengths[start]
  while (index < wordEnd && used + lengths[index] <= available) used += lengths[index++]
  return index
}
