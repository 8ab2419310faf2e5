import type { CharInfo } from '../contracts'
import { TextChar, type ExtensionChar } from '../text/chars'
import { PhraseSegment } from '../text/segments'
import { List } from '../values/collections'
import { LayoutConstants } from '../values/constants'
import { TextWrapping } from '../values/enums'
import type { LineProperty } from '../values/RichTextProperty'
import type { RunProperty } from '../values/RunProperty'
import { ExtensionCharVisual, LineInfo, TextCharVisual } from './lineRecords'
import type { ParagraphBase } from './ParagraphBase'

/**
 * Breaks a paragraph's chars into lines, from an offset on. A word stays whole while it fits on a line of its own;
 * ideographs, white space and embedded elements may end or begin a line anywhere.
 */
export function breakLines(paragraph: ParagraphBase, start: number, length: number, renderWidth: number) {
  const { CharsManager, PropertyManager, ParagraphTextBeforeData } = paragraph
  const { TextWrapping: wrapping } = PropertyManager
  const width = wrapping === TextWrapping.NoWrap ? LayoutConstants.MaxWidth : renderWidth
  const filler = new LineFiller(
    paragraph,
    paragraph.GetRenderWidthInner(width, start),
    width - ParagraphTextBeforeData.NotFirstLineTextIndent,
  )

  let index = start
  while (index < start + length) {
    const word = CharsManager.TryGetContinuousPhraseGroup(index)
    if (word) {
      const wordWidth = filler.measure(word)
      if (!filler.fits(wordWidth)) filler.breakLine()
      filler.place(word, filler.fits(wordWidth) || wrapping === TextWrapping.WrapWithOverflow)
      index += word.Length
    } else {
      // A char of no phrase stands alone.
      const phrase = CharsManager.TryGetIndependentPhraseGroup(index) ?? new PhraseSegment(index, 1, '')
      filler.place(phrase)
      index += phrase.Length
    }
  }
  return filler.finish()
}

/** Lines as they were saved, whatever their width is in the fonts at hand. */
export function restoreLines(paragraph: ParagraphBase, lines: List<LineProperty>): List<LineInfo> {
  const start = paragraph.ParagraphNode.StartOffset
  return lines
    .select(({ ParagraphOffset, Length }) => {
      const filler = new LineFiller(paragraph, Infinity, Infinity)
      filler.place(new PhraseSegment(start + ParagraphOffset, Length, ''))
      return filler.finish().first()
    })
    .toList()
}

/** Whether stored lines hold each char of a text exactly once. */
export function areLinesOf(length: number, lines: List<LineProperty>): boolean {
  let end = 0
  for (const { ParagraphOffset, Length } of lines) {
    if (ParagraphOffset !== end || !(Length > 0)) return false
    end += Length
  }
  return end === length
}

class LineFiller {
  private readonly lines = new List<LineInfo>()
  private line = new LineInfo()
  /** Length of the current line so far. */
  private used = 0
  private readonly paragraph: ParagraphBase
  private available: number
  private readonly availableAfterBreak: number

  constructor(paragraph: ParagraphBase, available: number, availableAfterBreak: number) {
    this.paragraph = paragraph
    this.available = available
    this.availableAfterBreak = availableAfterBreak
  }

  measure({ Index, Length }: PhraseSegment): number {
    const { CharCacheInfoPool, direction } = this.paragraph
    let width = 0
    for (let index = Index; index < Index + Length; index++) {
      width += direction.length(CharCacheInfoPool.GetCharCacheInfo(index).Size)
    }
    return width
  }

  fits(width: number): boolean {
    return this.used + width <= this.available
  }

  /** An empty line is never left behind. */
  breakLine() {
    if (!this.line.CharVisualsCount) return
    this.lines.push(this.line)
    this.line = new LineInfo()
    this.used = 0
    this.available = this.availableAfterBreak
  }

  /** Char by char. A line takes at least one, even when that is wider than the line. */
  place({ Index, Length }: PhraseSegment, staysWhole = false) {
    const { CharsManager, CharCacheInfoPool } = this.paragraph
    const { available } = this
    if (staysWhole) this.available = LayoutConstants.MaxWidth
    for (let index = Index; index < Index + Length; index++) {
      const char = CharsManager.GetCharAt(index)!
      const runProperty = this.paragraph.GetRenderRunProperty(index)
      if (char instanceof TextChar) {
        this.placeText(char, CharCacheInfoPool.GetCharCacheInfo(index), runProperty)
      } else {
        this.placeElement(char, runProperty)
      }
    }
    if (staysWhole) this.available = available
  }

  finish(): List<LineInfo> {
    this.breakLine()
    return this.lines
  }

  private placeText(char: TextChar, charInfo: CharInfo, runProperty: RunProperty) {
    const { direction } = this.paragraph
    const length = direction.length(charInfo.Size)
    if (!this.fits(length)) this.breakLine()

    const visual = new TextCharVisual()
    visual.Bounds = direction.rect(this.used, 0, length, direction.thickness(charInfo.Size))
    if (charInfo.ItalicBounds) {
      visual.ItalicBounds = charInfo.ItalicBounds.Clone()
      direction.move(visual.ItalicBounds, this.used, 0)
    }
    visual.Text = char.TextCharObject
    visual.BaseLine = charInfo.BaseLine
    visual.TopLine = charInfo.TopLine
    visual.RunProperty = runProperty
    visual.IsNeedRotation = charInfo.IsNeedRotation
    this.line.CharVisuals.push(visual)
    this.used += length
  }

  private placeElement(char: ExtensionChar, runProperty: RunProperty) {
    const { direction } = this.paragraph
    const length = direction.length(char.Size)
    // Unlike a char, an element needs a little room to spare.
    if (this.used + length >= this.available) this.breakLine()

    const visual = new ExtensionCharVisual()
    visual.View = char.Render(runProperty)
    visual.LogicalCenter = char.LogicalCenter
    visual.Bounds = direction.rect(this.used, 0, length, direction.thickness(char.Size))
    this.line.CharVisuals.push(visual)
    this.used += length
  }
}
