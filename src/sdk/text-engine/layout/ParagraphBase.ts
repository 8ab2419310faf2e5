import { min, sum } from 'lodash-es'
import type { CharCacheInfoPool } from '../fonts/CharCacheInfoPool'
import type { CharMeasurer } from '../fonts/CharMeasurer'
import type { CharsManager } from '../text/CharsManager'
import { CaretOffset, DocumentOffset } from '../text/offsets'
import type { ParagraphNode } from '../text/ParagraphNode'
import type { PropertyManager } from '../text/PropertyManager'
import type { SimpleSegment } from '../text/segments'
import { List } from '../values/collections'
import { LayoutConstants } from '../values/constants'
import { LineVisualYPosition } from '../values/enums'
import type { Point, Rect } from '../values/geometry'
import type { ParagraphProperty } from '../values/ParagraphProperty'
import type { LineProperty } from '../values/RichTextProperty'
import type { RunProperty } from '../values/RunProperty'
import { arrangeLine, ConvertLineInfoToLineRenderData } from './arrangeLine'
import { KnownLines } from './KnownLines'
import { FillLineInfos } from './lineBreaking'
import type { LineDirection } from './lineDirections'
import { GenerateTextEffects } from './lineEffects'
import { createLineParts } from './lineParts'
import {
  newLayoutId,
  ParagraphTextBeforeData,
  TextCharVisual,
  type LineCharVisual,
  type LineInfo,
  type LineRenderData,
} from './lineRecords'
import { readText, type ParagraphText } from './paragraphText'
import { GenerateUnderline } from './underlineLine'

/**
 * The layout of one paragraph. Its own coordinates begin at the first line: x and y of horizontal text, and in columns
 * the same with the columns in the order in which they are read.
 */
export abstract class ParagraphBase {
  readonly Id = newLayoutId()
  readonly CharsManager: CharsManager
  readonly PropertyManager: PropertyManager
  readonly ParagraphNode: ParagraphNode
  readonly CharCacheInfoPool: CharCacheInfoPool
  readonly measurer?: CharMeasurer
  /** False while the paragraph waits for its next layout. */
  IsAlive = false
  /** Whether the lines are those that the text was loaded with. */
  HasStoredLines = false
  ParagraphLineInfoRenderedData = new List<LineProperty>()
  VisualHeight = 0
  VisualWidth = 0
  VisualTop = 0
  Lines = new List<LineInfo>()
  LineRenderDatas = new List<LineRenderData>()
  ParagraphTextBeforeData = new ParagraphTextBeforeData()
  abstract readonly direction: LineDirection
  private renderWidth = 0
  private text?: ParagraphText
  private property?: ParagraphProperty
  /** Indents of the last layout, of the first line and of the others. */
  private indents: readonly [first: number, others: number] = [0, 0]
  private readonly renderRunProperties = new Map<number | null, RunProperty>()

  constructor(
    charsManager: CharsManager,
    propertyManager: PropertyManager,
    node: ParagraphNode,
    charCacheInfoPool: CharCacheInfoPool,
    measurer?: CharMeasurer,
  ) {
    this.CharsManager = charsManager
    this.PropertyManager = propertyManager
    this.ParagraphNode = node
    this.CharCacheInfoPool = charCacheInfoPool
    this.measurer = measurer
  }

  get TargetParagraphProperty(): ParagraphProperty {
    return this.PropertyManager.GetParagraphProperty(this.ParagraphNode.ParagraphNumber - 1)
  }

  /** Whether the lines of the last layout have the length that is wanted now. */
  IsLaidOutFor(renderWidth: number): boolean {
    const { FirstLineTextIndent, NotFirstLineTextIndent } = this.ParagraphTextBeforeData
    return (
      this.LineRenderDatas.Count > 0 &&
      Math.abs(renderWidth - this.renderWidth) < LayoutConstants.RenderEpsilon &&
      this.indents[0] === FirstLineTextIndent &&
      this.indents[1] === NotFirstLineTextIndent
    )
  }

  /** A segment that covers the paragraph makes every line anew, others only those that their change reaches. */
  BuildRenderData(invalidSegment: SimpleSegment, renderWidth: number): number {
    const { StartOffset, EndOffset } = this.ParagraphNode
    const isCovered = invalidSegment.StartOffset <= StartOffset && EndOffset <= invalidSegment.EndOffset
    const text = readText(this)
    const property = this.TargetParagraphProperty
    const isOfUse = !isCovered && property === this.property && this.IsLaidOutFor(renderWidth)
    const knownLines = isOfUse && this.text ? new KnownLines(this.Lines.asArray(), this.text, text) : null
    const knownDatas = new Map(this.Lines.asArray().map((line, index) => [line, this.LineRenderDatas.get(index)!]))

    const { FirstLineTextIndent, NotFirstLineTextIndent } = this.ParagraphTextBeforeData
    this.indents = [FirstLineTextIndent, NotFirstLineTextIndent]
    this.renderWidth = renderWidth
    this.text = text
    this.property = property
    this.renderRunProperties.clear()
    this.Lines = FillLineInfos(this, text, renderWidth, knownLines)
    this.UpdateLineProperty()
    this.LineRenderDatas = this.Lines.select(
      (line) => knownDatas.get(line) ?? this.arrangeLine(line, text, renderWidth),
    ).toList()

    const height = this.LineRenderDatas.sum((line) => line.Height)
    this.VisualHeight = height + this.GetRenderParagraphBefore() + this.GetRenderParagraphAfter()
    this.VisualWidth = this.LineRenderDatas.max((line) => line.TextWidth)!
    const firstNew = this.Lines.asArray().findIndex((line) => !knownDatas.has(line))
    return firstNew < 0 ? this.Lines.Count : firstNew
  }

  private arrangeLine(line: LineInfo, text: ParagraphText, renderWidth: number): LineRenderData {
    line.Parts = createLineParts(this, text, line)
    arrangeLine(this, line, renderWidth)
    GenerateUnderline(this, line)
    const data = ConvertLineInfoToLineRenderData(this, line, renderWidth)
    GenerateTextEffects(this, line, data)
    return data
  }

  /** Breaks the lines without drawing them: the length of the longest, its indent included. */
  MeasureWidth(renderWidth: number): number {
    const { FirstLineTextIndent, NotFirstLineTextIndent } = this.ParagraphTextBeforeData
    const text = readText(this)
    let end = 0
    const widths = FillLineInfos(this, text, renderWidth)
      .asArray()
      .map(({ CharVisualsCount }, index) => {
        const start = end
        end += CharVisualsCount
        return sum(text.lengths.slice(start, end)) + (index ? NotFirstLineTextIndent : FirstLineTextIndent)
      })
    return Math.max(...widths)
  }

  /** The first paragraph of a text has no space before it. */
  GetRenderParagraphBefore(): number {
    return this.ParagraphNode.ParagraphNumber === 1 ? 0 : this.TargetParagraphProperty.ParagraphBefore
  }

  /** The last one has none after it. */
  GetRenderParagraphAfter(): number {
    const isLast = this.ParagraphNode.ParagraphNumber === this.CharsManager.ParagraphTree.ParagraphCount
    return isLast ? 0 : this.TargetParagraphProperty.ParagraphAfter
  }

  /** The formatting of a char as drawn. During one layout, chars of one formatting share the record. */
  GetRenderRunProperty(offset: number): RunProperty {
    const key = this.PropertyManager.RunProperties.get(offset)
    let runProperty = this.renderRunProperties.get(key)
    if (!runProperty) {
      runProperty = this.PropertyManager.GetRenderRunProperty(offset)
      this.renderRunProperties.set(key, runProperty)
    }
    return runProperty
  }

  /** The length of a line that starts at an offset. */
  GetRenderWidthInner(renderWidth: number, start: number): number {
    const { FirstLineTextIndent, NotFirstLineTextIndent } = this.ParagraphTextBeforeData
    const indent = start === this.ParagraphNode.StartOffset ? FirstLineTextIndent : NotFirstLineTextIndent
    return renderWidth - indent + LayoutConstants.RenderEpsilon
  }

  /** The document offset of a line's first char. */
  GetLineStart(line: LineInfo): number {
    return this.ParagraphNode.StartOffset + line.LineProperty.ParagraphOffset
  }

  GetLineIndent(line: LineInfo): number {
    return this.indents[line === this.Lines.get(0) ? 0 : 1]
  }

  GetLineRenderDataByCaretOffset(caret: CaretOffset): LineRenderData {
    return this.LineRenderDatas.get(this.getLineIndexOfCaret(caret))!
  }

  GetLineRenderDataByDocumentOffset(offset: DocumentOffset): LineRenderData {
    return this.LineRenderDatas.get(this.GetLineIndexByDocumentOffset(offset))!
  }

  GetLinePropertyByDocumentOffset(offset: DocumentOffset): LineProperty {
    return this.ParagraphLineInfoRenderedData.get(this.GetLineIndexByDocumentOffset(offset))!
  }

  /** The paragraph's delimiter belongs to its last line. */
  GetLineIndexByDocumentOffset({ Offset }: DocumentOffset): number {
    const { StartOffset, Length, TotalLength } = this.ParagraphNode
    const offset = Offset - StartOffset
    const index = this.Lines.asArray().findIndex(
      ({ LineProperty: { ParagraphOffset, Length: length } }) => ParagraphOffset + length > offset,
    )
    if (index >= 0) return index
    if (offset < Length || offset > TotalLength) throw new Error(`传入的文档偏移量${Offset}不在当前段落范围内}`)
    return this.Lines.Count - 1
  }

  GetParagraphOffset(line: LineRenderData): number {
    return this.ParagraphLineInfoRenderedData.get(this.GetLineIndex(line))!.ParagraphOffset
  }

  GetLineIndex(line: LineRenderData): number {
    return this.LineRenderDatas.asArray().findIndex((known) => known.Equals(line))
  }

  GetLineParagraphYPosition(line: LineRenderData, position: LineVisualYPosition = LineVisualYPosition.LineMiddle) {
    const index = this.GetLineIndex(line)
    if (index < 0) throw new Error('line is not a valid LineRenderData in this paragraph')
    const share = { [LineVisualYPosition.LineTop]: 0, [LineVisualYPosition.LineBottom]: 1 }[position as 0 | 1] ?? 0.5
    return this.getHeightOfLines(0, index) + line.Height * share
  }

  GetVisualXPositionByCaretOffset(caret: CaretOffset): number {
    return this.GetRunBoundsByCaretOffset(caret).Right
  }

  GetVisualYPositionByCaretOffset(caret: CaretOffset): number {
    return this.GetRunBoundsByCaretOffset(caret).Bottom
  }

  /** The box of the char before the caret, or a bar that stands for the caret itself. */
  GetRunBoundsByCaretOffset(caret: CaretOffset): Rect {
    const index = this.getLineIndexOfCaret(caret)
    const line = this.Lines.get(index)!
    const bounds = getCaretBounds(line, caret.Offset - this.GetLineStart(line), this.direction)
    this.direction.move(bounds, this.GetLineIndent(line), this.getLinePosition(index))
    return bounds
  }

  GetCaretOffsetByParagraphPosition(point: Point): CaretOffset {
    const { direction } = this
    const line = this.Lines.get(this.getLineIndexAt(direction.across(point)))!
    const along = direction.along(point) - this.GetLineIndent(line)
    const index = this.getCharIndexBeforeCaret(line, along)

    const caret = new CaretOffset()
    caret.Offset = this.GetLineStart(line) + index
    caret.IsAtLineStart = index === -1
    caret.IsAtParagraphStart = caret.Offset === this.ParagraphNode.StartOffset - 1
    return caret
  }

  /** The char under a point of the document. In columns x counts from the edge where the text begins. */
  GetDocumentOffsetByPositionFromRunBounds(point: Point): DocumentOffset {
    const { direction } = this
    const across = direction.across(point) - this.GetFirstLinePosition()
    if (across < 0 || across > this.VisualHeight) return DocumentOffset.DefaultDocumentOffset

    const line = this.Lines.get(this.getLineIndexAt(across))!
    const along = direction.along(point) - this.GetLineIndent(line)
    const index = line.CharVisuals.asArray().findIndex(({ Bounds }) => {
      const start = direction.along(Bounds)
      return start <= along && along < start + direction.length(Bounds)
    })
    return index < 0 ? DocumentOffset.DefaultDocumentOffset : new DocumentOffset(this.GetLineStart(line) + index)
  }

  /** Where the first line begins, from the start edge of the document. `VisualTop` leaves out the space before it. */
  GetFirstLinePosition(): number {
    return this.VisualTop + this.GetRenderParagraphBefore()
  }

  /** A box in document coordinates. `across` counts from the edge where the text begins. */
  GetDocumentBounds(along: number, across: number, length: number, thickness: number, _editorWidth: number): Rect {
    return this.direction.rect(along, across, length, thickness)
  }

  /** Where a line lies in the paragraph as it is seen. */
  protected getLinePosition(index: number): number {
    return this.getHeightOfLines(0, index)
  }

  protected getHeightOfLines(from: number, to: number): number {
    let height = 0
    for (let index = from; index < to; index++) height += this.LineRenderDatas.get(index)!.Height
    return height
  }

  private UpdateLineProperty() {
    let offset = 0
    for (const { LineProperty: property } of this.Lines) {
      property.ParagraphOffset = offset
      offset += property.Length
    }
    this.ParagraphLineInfoRenderedData = this.Lines.select((line) => line.LineProperty).toList()
  }

  /** The end of a wrapped line and the start of the next are one offset; the caret says which is meant. */
  private getLineIndexOfCaret(caret: CaretOffset): number {
    const charsBefore = caret.Offset + 1 - this.ParagraphNode.StartOffset
    if (charsBefore <= 0) return 0

    const lines = this.ParagraphLineInfoRenderedData.asArray()
    const index = lines.findIndex(({ ParagraphOffset, Length }) => ParagraphOffset + Length >= charsBefore)
    if (index < 0) return lines.length - 1
    const isAtEnd = lines[index].ParagraphOffset + lines[index].Length === charsBefore
    const isNextMeant = isAtEnd && caret.IsAtLineStart && !caret.IsAtParagraphStart
    return isNextMeant ? Math.min(index + 1, lines.length - 1) : index
  }

  /** Places before the first line and behind the last belong to them; a boundary belongs to the later line. */
  private getLineIndexAt(across: number): number {
    let end = 0
    const index = this.LineRenderDatas.asArray().findIndex((line) => (end += line.Height) > across)
    return index < 0 ? this.LineRenderDatas.Count - 1 : index
  }

  /** The char that a caret at a place in a line stands behind, or -1 at its start. */
  private getCharIndexBeforeCaret({ CharVisuals }: LineInfo, along: number): number {
    const { direction } = this
    const chars = CharVisuals.asArray()
    const distances = chars.map(({ Bounds }) => {
      const start = direction.along(Bounds)
      return Math.max(start - along, along - start - direction.length(Bounds), 0)
    })
    let index = distances.indexOf(min(distances)!)
    if (index < 0) return index
    const { Bounds } = chars[index]
    const isFirstHalf = along < direction.along(Bounds) + direction.length(Bounds) / 2
    if (isFirstHalf !== isRightToLeft(chars[index])) return index - 1
    // What combines with a char has no place of its own.
    const isCombined = (char: LineCharVisual) => char instanceof TextCharVisual && !direction.length(char.Bounds)
    while (index + 1 < chars.length && isCombined(chars[index + 1])) index++
    return index
  }
}

const isRightToLeft = (char?: LineCharVisual | null) => char instanceof TextCharVisual && char.IsRightToLeft

function getCaretBounds({ CharVisuals, DefaultRunBounds }: LineInfo, index: number, direction: LineDirection): Rect {
  const char = CharVisuals.get(index)
  const first = CharVisuals.get(0)
  if (char && !isRightToLeft(char)) return char.Bounds.Clone()
  if (!char && !isRightToLeft(first)) return DefaultRunBounds.Clone()

  // Behind a char that is read from right to left is on its left, and before it on its right.
  const { Bounds } = (char ?? first)!
  const along = direction.along(Bounds) + (char ? 0 : direction.length(Bounds))
  return direction.rect(along, direction.across(Bounds), 0, direction.thickness(Bounds))
}
