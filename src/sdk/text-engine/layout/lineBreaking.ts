import { TextChar, type Char } from '../text/chars'
import { List } from '../values/collections'
import { LayoutConstants } from '../values/constants'
import { TextWrapping } from '../values/enums'
import type { LineProperty } from '../values/RichTextProperty'
import { ExtensionCharVisual, LineInfo, TextCharVisual, type LineCharVisual } from './lineRecords'
import type { KnownLines } from './KnownLines'
import type { ParagraphBase } from './ParagraphBase'

/** Breaks a paragraph into lines. Those that are known from the last layout stay where the text is still the same. */
export function FillLineInfos(
  paragraph: ParagraphBase,
  renderWidth: number,
  knownLines?: KnownLines | null,
): List<LineInfo> {
  const { ParagraphNode, PropertyManager, ParagraphTextBeforeData } = paragraph
  const { StartOffset, Length } = ParagraphNode
  const stored = takeStoredLines(paragraph)
  paragraph.HasStoredLines = !!stored && areLinesOf(Length, stored)
  if (!Length) return new List([new LineInfo()])
  if (paragraph.HasStoredLines) return stored!.select((line) => restoreLine(paragraph, line)).toList()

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
    const line = breakLine(paragraph, StartOffset + offset, available)
    lines.push(knownLines?.getSame(lines.Count, line) ?? line)
    offset += line.CharVisualsCount
    available = width - ParagraphTextBeforeData.NotFirstLineTextIndent
  }
  return lines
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

/**
 * Fills one line with the chars from an offset on. A word stays whole while it fits on a line of its own; ideographs,
 * white space and embedded elements may end or begin a line anywhere. A line takes at least one char.
 */
function breakLine(paragraph: ParagraphBase, start: number, available: number): LineInfo {
  const { CharsManager, PropertyManager, ParagraphNode } = paragraph
  const overflows = PropertyManager.TextWrapping === TextWrapping.WrapWithOverflow
  const line = new LineInfo()
  const end = ParagraphNode.EndOffset
  let length = 0
  let index = start
  while (index < end) {
    const word = CharsManager.TryGetContinuousPhraseGroup(index)
    const wordEnd = word ? index + word.Length : index + 1
    const fits = !!word && fitsWhole(paragraph, index, wordEnd, available - length)
    if (word && !fits && index > start) break

    const staysWhole = fits || (!!word && overflows)
    for (; index < wordEnd; index++) {
      const isFull = !staysWhole && !fitsBehind(paragraph, index, length, available)
      if (isFull && index > start) return line
      const visual = createCharVisual(paragraph, index, length)
      line.CharVisuals.push(visual)
      length += paragraph.direction.length(visual.Bounds)
    }
  }
  return line
}

/** A line as it was saved, whatever its length is in the fonts at hand. */
function restoreLine(paragraph: ParagraphBase, { ParagraphOffset, Length }: LineProperty): LineInfo {
  const line = new LineInfo()
  const start = paragraph.ParagraphNode.StartOffset + ParagraphOffset
  let length = 0
  for (let index = start; index < start + Length; index++) {
    const visual = createCharVisual(paragraph, index, length)
    line.CharVisuals.push(visual)
    length += paragraph.direction.length(visual.Bounds)
  }
  return line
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

function fitsWhole(paragraph: ParagraphBase, start: number, end: number, available: number): boolean {
  let length = 0
  for (let index = start; index < end; index++) {
    length += getLength(paragraph, index)
    if (length > available) return false
  }
  return true
}

/** Unlike a char, an embedded element needs a little room to spare. */
function fitsBehind(paragraph: ParagraphBase, index: number, used: number, available: number): boolean {
  const end = used + getLength(paragraph, index)
  return paragraph.CharsManager.GetCharAt(index) instanceof TextChar ? end <= available : end < available
}

function getLength({ CharsManager, CharCacheInfoPool, direction }: ParagraphBase, index: number): number {
  const char = CharsManager.GetCharAt(index)!
  return direction.length(char instanceof TextChar ? CharCacheInfoPool.GetCharCacheInfo(index).Size : char.Size)
}

function createCharVisual(paragraph: ParagraphBase, index: number, position: number): LineCharVisual {
  const { CharsManager, CharCacheInfoPool, direction } = paragraph
  const char: Char = CharsManager.GetCharAt(index)!
  const runProperty = paragraph.GetRenderRunProperty(index)
  if (!(char instanceof TextChar)) {
    const visual = new ExtensionCharVisual()
    visual.View = char.Render(runProperty)
    visual.LogicalCenter = char.LogicalCenter
    visual.Bounds = direction.rect(position, 0, direction.length(char.Size), direction.thickness(char.Size))
    return visual
  }

  const charInfo = CharCacheInfoPool.GetCharCacheInfo(index)
  const { Size, ItalicBounds } = charInfo
  const visual = new TextCharVisual()
  visual.Bounds = direction.rect(position, 0, direction.length(Size), direction.thickness(Size))
  if (ItalicBounds && runProperty.FontStyle === 'Italic') {
    visual.ItalicBounds = ItalicBounds.Clone()
    direction.move(visual.ItalicBounds, position, 0)
  }
  visual.Text = char.TextCharObject
  visual.PageWidth = charInfo.PageWidth
  visual.BaseLine = charInfo.BaseLine
  visual.TopLine = charInfo.TopLine
  visual.RunProperty = runProperty
  visual.IsNeedRotation = charInfo.IsNeedRotation
  return visual
}
