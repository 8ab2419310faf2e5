/*
 * Turns the measured parts of a line into their final places, then sums the line up as render
 * data. Parts are first brought to a common baseline, scripts are set against their neighbours,
 * and then the whole line is moved across for line spacing and along for alignment. The steps
 * share the line and change its bounds in place, so each builds on the one before. The conversion
 * to render data reads the baseline, line space and bounds that the arrangement leaves behind, and
 * therefore has to come after it.
 */
import { LineSpaceHelper } from '../fonts/LineSpaceHelper'
import { TextUtil } from '../text/TextUtil'
import { LayoutConstants } from '../values/constants'
import type { Rect } from '../values/geometry'
import type { RunProperty } from '../values/RunProperty'
import { LineRenderData, type LineInfo, type LinePart } from './lineRecords'
import { LineRun } from './LineRun'
import type { ParagraphBase } from './ParagraphBase'

/** On the line's own baseline: neither raised nor lowered. */
const isNormal = (part?: LinePart): part is LineRun =>
  part instanceof LineRun && part.RunProperty.FontVariants === 'Normal'

const isScript = (part?: LinePart): part is LineRun => part instanceof LineRun && !isNormal(part)

/** Places what stands in a line, and everything that hangs on it. */
export function arrangeLine(paragraph: ParagraphBase, line: LineInfo, renderWidth: number) {
  const largest = findLargest(line)
  // Has to precede the baseline step, which evens out the very difference that this one measures.
  setDefaultRunBounds(paragraph, line, largest)
  AdaptBaseLine(paragraph, line, largest)
  // Scripts are placed from the bounds of normal runs, so those must already stand on the line's
  // baseline.
  AdaptScript(paragraph, line)
  AdaptLineSpace(paragraph, line)
  AdaptHorizontalAlignment(paragraph, line, renderWidth)
}

/** What sets the line's baseline: its largest normal run, the first of equals. */
export function findLargest({ Parts }: LineInfo): LinePart | undefined {
  let [largest] = Parts
  for (const part of Parts) {
    if (!(part instanceof LineRun)) continue
    // Anything gives way to a run until a normal one is found; from then on only a strictly larger
    // normal run wins. Sizes 20, 30, 30 give the second run. Without a normal run, the last script
    // remains.
    const isLarger = !isNormal(largest) || (isNormal(part) && part.RunProperty.FontSize > largest.RunProperty.FontSize)
    if (isLarger) largest = part
  }
  return largest
}

function setDefaultRunBounds(paragraph: ParagraphBase, line: LineInfo, largest?: LinePart) {
  const { direction } = paragraph
  const [first] = line.Parts
  const isFirstLine = line === paragraph.Lines.get(0)
  const runProperty = isFirstLine
    ? paragraph.TargetParagraphProperty.DefaultRunProperty
    : paragraph.PropertyManager.GetRunProperty(paragraph.GetLineStart(line))

  // The box gets the same offset that the first run is about to get: with baselines of 32 for the
  // largest and 16 for the first, it starts at 16.
  let across = 0
  // Elements have no baseline, and scripts one of their own.
  if (isNormal(first) && largest instanceof LineRun) across = direction.baseline(largest) - direction.baseline(first)
  line.DefaultRunBounds = direction.rect(0, across, 1, TextUtil.GetTextCharHeight(runProperty))
}

function AdaptBaseLine({ direction }: ParagraphBase, line: LineInfo, largest?: LinePart) {
  if (!(largest instanceof LineRun)) return

  line.Baseline = direction.baseline(largest)
  for (const part of line.Parts) {
    if (isNormal(part)) direction.move(part.Bounds, 0, line.Baseline - direction.baseline(part))
  }
}

/**
 * Superscripts stand on a third of the run before them, subscripts hang from its second third. Neighbours of one kind
 * have the baseline of the first of them.
 */
function AdaptScript({ direction }: ParagraphBase, { Parts, DefaultRunBounds }: LineInfo) {
  // Scripts that no normal run precedes are placed against the line's default box.
  let anchor: Rect = DefaultRunBounds
  let baseline = 0
  Parts.forEach((part, index) => {
    if (isNormal(part)) anchor = part.Bounds
    if (!isScript(part)) return

    const before = Parts[index - 1]
    // Only the first script of a group computes a baseline; the following ones of the same kind
    // reuse it, even if their size differs. An element or normal run in between starts a new
    // group.
    if (!isScript(before) || before.RunProperty.FontVariants !== part.RunProperty.FontVariants) {
      const isSuperscript = part.RunProperty.FontVariants === 'Superscript'
      // The thirds swap when the line is not horizontal. In a horizontal line, an anchor from 0 to
      // 60 puts a superscript's baseline at 20.
      const thirds = isSuperscript === direction.isHorizontal ? 1 : 2
      baseline = direction.across(anchor) + (direction.thickness(anchor) * thirds) / 3
      if (!isSuperscript) baseline += 2 * direction.baseline(part) - (part.BaseLine + part.TopLine)
    }
    direction.move(part.Bounds, 0, baseline - direction.baseline(part))
  })
}

/** Part of the line space goes before the text; the render data adds the rest behind it. */
function AdaptLineSpace(paragraph: ParagraphBase, line: LineInfo) {
  const { direction } = paragraph
  line.RenderLineSpace = GetRenderLineSpace(paragraph, GetLargestRunProperty(paragraph, line))

  let shift = line.RenderLineSpace * direction.spaceBefore
  if (direction.isHorizontal) {
    // A font with a higher ascent than the largest char's reaches above the line.
    let top = 0
    // Never positive, so subtracting it can only push the line further: a top of -5 and a space of
    // 10 before the text give a shift of 15.
    for (const part of line.Parts) if (isNormal(part)) top = Math.min(top, part.Bounds.Top)
    shift -= top
  }
  // Moving the line changes only boxes, so the baseline has to follow separately.
  line.Baseline += shift
  moveLine(paragraph, line, 0, shift)
}

/** Of the stored properties: line spacing knows no fallback fonts. */
function GetLargestRunProperty(paragraph: ParagraphBase, line: LineInfo): RunProperty {
  let offset = paragraph.GetLineStart(line)
  let largest: RunProperty | undefined
  for (const part of line.Parts) {
    const runProperty = paragraph.PropertyManager.GetRunProperty(offset)
    if (!largest || runProperty.FontSize > largest.FontSize) largest = runProperty
    // An element counts as one char, which keeps the offset in step with the stored properties.
    offset += part instanceof LineRun ? part.Chars.length : 1
  }
  return largest ?? paragraph.TargetParagraphProperty.DefaultRunProperty
}

function GetRenderLineSpace({ TargetParagraphProperty }: ParagraphBase, runProperty: RunProperty): number {
  const { FixedLineSpacing, LineSpacing } = TargetParagraphProperty
  if (FixedLineSpacing <= 0) return LineSpaceHelper.CalcRenderLineSpace(runProperty, LineSpacing)
  // With a fixed spacing of 30, size 20 and a factor of 1.2, 6 remain. The result is negative when
  // the fixed spacing is smaller than the font's own.
  return FixedLineSpacing - runProperty.FontSize * LineSpaceHelper.GetLineSpacing(runProperty.FontFamily)
}

/** "Justify" spreads no space. */
const alignmentShares: Record<string, number> = { Left: 0, Justify: 0, Center: 0.5, Right: 1 }

function AdaptHorizontalAlignment(paragraph: ParagraphBase, line: LineInfo, renderWidth: number) {
  const share = alignmentShares[paragraph.TargetParagraphProperty.TextAlignment]
  // Only an unknown alignment ends here; a share of 0 is valid and leaves the line where it is.
  if (share === undefined) throw new Error('arguments invalid.')
  if (!share) return

  const { direction } = paragraph
  const boxes = line.Parts.length ? line.Parts.map((part) => part.Bounds) : [line.DefaultRunBounds]
  const extent = Math.max(...boxes.map((box) => direction.along(box) + direction.length(box)))
  const available = paragraph.GetRenderWidthInner(renderWidth, paragraph.GetLineStart(line))
  // With 500 available and an extent of 300, centred text moves by 100 and right-aligned text by
  // 200.
  const shift = (available - extent) * share
  if (Math.abs(shift) > LayoutConstants.RenderEpsilon) moveLine(paragraph, line, shift, 0)
}

function moveLine({ direction }: ParagraphBase, line: LineInfo, along: number, across: number) {
  if (!along && !across) return
  for (const part of line.Parts) direction.move(part.Bounds, along, across)
  direction.move(line.DefaultRunBounds, along, across)
}

export function ConvertLineInfoToLineRenderData(paragraph: ParagraphBase, line: LineInfo, renderWidth: number) {
  const { direction } = paragraph
  const data = new LineRenderData(line)
  data.Underlines = line.Underlines.getValues()
  data.Baseline = line.Baseline

  const { spaceBefore } = direction
  if (line.Parts.length) {
    // Scripts don't add to the height. A line of nothing but scripts is measured by its default
    // box instead.
    const counted = line.Parts.filter((part) => !isScript(part)).map((part) => part.Bounds)
    const farEdges = (counted.length ? counted : [line.DefaultRunBounds]).map(
      (box) => direction.across(box) + direction.thickness(box),
    )
    // The bounds already contain the space before the text, so only the remaining share is added.
    data.Height = Math.max(0, ...farEdges) + line.RenderLineSpace * (1 - spaceBefore)
  } else {
    // The thickness of the box leaves out any shift, so the line space is added in full.
    data.Height = direction.thickness(line.DefaultRunBounds) + line.RenderLineSpace
  }

  data.TextWidth = line.Parts.reduce((sum, part) => sum + direction.length(part.Bounds), paragraph.GetLineIndent(line))
  // A render width of practically the maximum means no limit, and the line is then as wide as its
  // text with the indent.
  const isUnlimited = Math.abs(LayoutConstants.MaxWidth - renderWidth) < LayoutConstants.RenderEpsilon
  data.Width = isUnlimited ? data.TextWidth : renderWidth
  return data
}
