import { LineSpaceHelper } from '../fonts/LineSpaceHelper'
import { TextUtil } from '../text/TextUtil'
import { LayoutConstants } from '../values/constants'
import type { Rect } from '../values/geometry'
import type { RunProperty } from '../values/RunProperty'
import { LineRenderData, TextCharVisual, type LineCharVisual, type LineInfo } from './lineRecords'
import type { ParagraphBase } from './ParagraphBase'
import { seriesOf } from './seriesOf'

const isText = (char?: LineCharVisual | null): char is TextCharVisual => char instanceof TextCharVisual

/** On the line's own baseline: neither raised nor lowered. */
const isNormal = (char: LineCharVisual): char is TextCharVisual =>
  isText(char) && char.RunProperty.FontVariants === 'Normal'

const isScript = (char: LineCharVisual): char is TextCharVisual => isText(char) && !isNormal(char)

/** Places the chars of a line, which stand one behind the other from 0 on, and everything that hangs on them. */
export function arrangeLine(paragraph: ParagraphBase, line: LineInfo, renderWidth: number) {
  const largest = GetMaxCharWithoutScript(line)
  setDefaultRunBounds(paragraph, line, largest)
  line.SamePropIndexes = GetSeriesSamePropIndexes(paragraph, line)
  AdaptBaseLine(paragraph, line, largest)
  AdaptScript(paragraph, line)
  AdaptLineSpace(paragraph, line)
  AdaptHorizontalAlignment(paragraph, line, renderWidth)
}

/** The char that sets the line's baseline: its largest normal one, the first of equals. */
export function GetMaxCharWithoutScript({ CharVisuals }: LineInfo): LineCharVisual | null {
  let largest = CharVisuals.get(0)
  for (const char of CharVisuals.asArray()) {
    if (!isText(char) || char === largest) continue
    const isLarger =
      !largest ||
      !isNormal(largest) ||
      (isNormal(char) && char.RunProperty.FontSize > (largest as TextCharVisual).RunProperty.FontSize)
    if (isLarger) largest = char
  }
  return largest
}

/** Runs of adjacent chars with one formatting. */
export function GetSeriesSamePropIndexes(paragraph: ParagraphBase, line: LineInfo) {
  const { RunProperties } = paragraph.PropertyManager
  const start = paragraph.GetLineStart(line)
  return seriesOf(line, (char, index) => (isText(char) ? (RunProperties.get(start + index) ?? -1) : null))
}

/** Runs of adjacent superscripts or subscripts. */
export function GetSeriesSameFontVariants(line: LineInfo) {
  return seriesOf(line, (char) => (isScript(char) ? char.RunProperty.FontVariants : null))
}

function setDefaultRunBounds(paragraph: ParagraphBase, line: LineInfo, largest: LineCharVisual | null) {
  const { direction } = paragraph
  const first = line.CharVisuals.get(0)
  const isFirstLine = line === paragraph.Lines.get(0)
  const runProperty = isFirstLine
    ? paragraph.TargetParagraphProperty.DefaultRunProperty
    : paragraph.PropertyManager.GetRunProperty(paragraph.GetLineStart(line))

  let across = 0
  // Elements have no baseline, and scripts one of their own.
  if (first && isNormal(first) && isText(largest)) across = direction.baseline(largest) - direction.baseline(first)
  line.DefaultRunBounds = direction.rect(0, across, 1, TextUtil.GetTextCharHeight(runProperty))
}

function AdaptBaseLine({ direction }: ParagraphBase, line: LineInfo, largest: LineCharVisual | null) {
  if (!isText(largest)) return

  line.Baseline = direction.baseline(largest)
  for (const char of line.CharVisuals.asArray()) {
    if (isText(char) && isNormal(char)) direction.move(char.Bounds, 0, line.Baseline - direction.baseline(char))
  }
}

/** Superscripts stand on a third of the char before them, subscripts hang from its second third. */
function AdaptScript({ direction }: ParagraphBase, line: LineInfo) {
  const chars = line.CharVisuals.asArray()
  for (const series of GetSeriesSameFontVariants(line).asArray()) {
    const [first] = series.asArray()
    const anchor = GetNormalRunBounds(line, first)
    const script = chars[first] as TextCharVisual
    const isSuperscript = script.RunProperty.FontVariants === 'Superscript'
    const thirds = isSuperscript === direction.isHorizontal ? 1 : 2
    let baseline = direction.across(anchor) + (direction.thickness(anchor) * thirds) / 3
    if (!isSuperscript) baseline += 2 * direction.baseline(script) - (script.BaseLine + script.TopLine)

    for (const index of series.asArray()) {
      const char = chars[index] as TextCharVisual
      direction.move(char.Bounds, 0, baseline - direction.baseline(char))
    }
  }
}

/** The box of the nearest normal char before an index. */
function GetNormalRunBounds({ CharVisuals, DefaultRunBounds }: LineInfo, index: number): Rect {
  for (let before = index - 1; before >= 0; before--) {
    const char = CharVisuals.get(before)!
    if (isNormal(char)) return char.Bounds
  }
  return DefaultRunBounds
}

/** Part of the line space goes before the text; the render data adds the rest behind it. */
function AdaptLineSpace(paragraph: ParagraphBase, line: LineInfo) {
  const { direction } = paragraph
  line.RenderLineSpace = GetRenderLineSpace(paragraph, GetLargestRunProperty(paragraph, line))

  let shift = line.RenderLineSpace * direction.spaceBefore
  if (direction.isHorizontal) {
    // A font with a higher ascent than the largest char's reaches above the line.
    let top = 0
    for (const char of line.CharVisuals.asArray()) if (isNormal(char)) top = Math.min(top, char.Bounds.Top)
    shift -= top
  }
  line.Baseline += shift
  moveLine(paragraph, line, 0, shift)
}

/** Of the stored properties: line spacing knows no fallback fonts. */
function GetLargestRunProperty(paragraph: ParagraphBase, line: LineInfo): RunProperty {
  const start = paragraph.GetLineStart(line)
  let largest: RunProperty | undefined
  for (let offset = start; offset < start + line.CharVisualsCount; offset++) {
    const runProperty = paragraph.PropertyManager.GetRunProperty(offset)
    if (!largest || runProperty.FontSize > largest.FontSize) largest = runProperty
  }
  return largest ?? paragraph.TargetParagraphProperty.DefaultRunProperty
}

function GetRenderLineSpace({ TargetParagraphProperty }: ParagraphBase, runProperty: RunProperty): number {
  const { FixedLineSpacing, LineSpacing } = TargetParagraphProperty
  if (FixedLineSpacing <= 0) return LineSpaceHelper.CalcRenderLineSpace(runProperty, LineSpacing)
  return FixedLineSpacing - runProperty.FontSize * LineSpaceHelper.GetLineSpacing(runProperty.FontFamily)
}

/** "Justify" spreads no space. */
const alignmentShares: Record<string, number> = { Left: 0, Justify: 0, Center: 0.5, Right: 1 }

function AdaptHorizontalAlignment(paragraph: ParagraphBase, line: LineInfo, renderWidth: number) {
  const share = alignmentShares[paragraph.TargetParagraphProperty.TextAlignment]
  if (share === undefined) throw new Error('arguments invalid.')
  if (!share) return

  const { direction } = paragraph
  const last = line.CharVisuals.lastOrDefault()?.Bounds ?? line.DefaultRunBounds
  const extent = direction.along(last) + direction.length(last)
  const available = paragraph.GetRenderWidthInner(renderWidth, paragraph.GetLineStart(line))
  const shift = (available - extent) * share
  if (Math.abs(shift) > LayoutConstants.RenderEpsilon) moveLine(paragraph, line, shift, 0)
}

function moveLine({ direction }: ParagraphBase, line: LineInfo, along: number, across: number) {
  if (!along && !across) return
  for (const char of line.CharVisuals.asArray()) direction.move(char.Bounds, along, across)
  direction.move(line.DefaultRunBounds, along, across)
}

export function ConvertLineInfoToLineRenderData(paragraph: ParagraphBase, line: LineInfo, renderWidth: number) {
  const { direction } = paragraph
  const data = new LineRenderData()
  data.SamePropIndexes = line.SamePropIndexes
  data.CharVisuals = line.CharVisuals
  data.Underlines = line.Underlines.getValues()
  data.Baseline = line.Baseline

  const { spaceBefore } = direction
  const farEdge = (rect: Rect) => direction.across(rect) + direction.thickness(rect)
  const chars = line.CharVisuals.asArray()
  if (chars.length) {
    const boxes = chars.filter((char) => !isScript(char)).map((char) => char.Bounds)
    const bottom = (boxes.length ? boxes : [line.DefaultRunBounds]).reduce((far, box) => Math.max(far, farEdge(box)), 0)
    data.Height = bottom + line.RenderLineSpace * (1 - spaceBefore)
  } else {
    data.Height = direction.thickness(line.DefaultRunBounds) + line.RenderLineSpace
  }

  data.TextWidth = chars.reduce((sum, char) => sum + direction.length(char.Bounds), paragraph.GetLineIndent(line))
  const isUnlimited = Math.abs(LayoutConstants.MaxWidth - renderWidth) < LayoutConstants.RenderEpsilon
  data.Width = isUnlimited ? data.TextWidth : renderWidth
  return data
}
