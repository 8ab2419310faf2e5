/*
 * Builds the underlines of one line. The line is cut into segments of like formatting, and each
 * yields at most one record, stored in `line.Underlines` under the segment's start offset. Places
 * are read from the bounds of the line's parts, so those must be set first.
 */
import type { RunSegment } from '../text/segments'
import { ColorBrush } from '../values/brushes'
import { LayoutConstants } from '../values/constants'
import { findLargest } from './arrangeLine'
import { UnderlineRenderData, type LineInfo, type LinePart } from './lineRecords'
import { LineRun } from './LineRun'
import type { ParagraphBase } from './ParagraphBase'
import { UnderlineSegmentBuilder } from './UnderlineSegmentBuilder'

export function GenerateUnderline(paragraph: ParagraphBase, line: LineInfo) {
  const segments = UnderlineSegmentBuilder.GetUnderLineAndArtSamePropertySegmentList(
    line,
    paragraph.GetLineStart(line),
    paragraph.PropertyManager,
  )
  for (const segment of segments) {
    const underline = buildUnderline(paragraph, line, segment)
    if (underline) line.Underlines.set(segment.StartOffset, underline)
  }
}

/** The normal chars of a line share one height and thickness, taken from the largest of them. */
function buildUnderline({ direction }: ParagraphBase, line: LineInfo, { StartOffset, EndOffset }: RunSegment) {
  const runs = line.Parts.filter(
    (part): part is LineRun => part instanceof LineRun && part.Index >= StartOffset && part.Index < EndOffset,
  )
  // The first run supplies formatting and start for the whole segment, so there must be one.
  const [{ RunProperty: runProperty, Bounds }] = runs
  const isScript = runProperty.FontVariants !== 'Normal'
  const reference = isScript ? largestOfScript(line, runs[0]) : findLargest(line)
  // An element that is not text has no font size to derive an underline from.
  if (!(reference instanceof LineRun)) return null

  // Scripts are measured at half their font size, so 40 counts as 20 here.
  const fontSize = reference.RunProperty.FontSize / (isScript ? 2 : 1)
  const { Foreground, OffsetRatio } = UnderlineSegmentBuilder.GetUnderlineMetadata(runProperty)
  const inset = fontSize / OffsetRatio
  const thickness = fontSize * LayoutConstants.UnderlineHeightRatio
  const length = runs.reduce((sum, run) => sum + direction.length(run.Bounds), 0)
  const start = direction.along(Bounds)

  const underline = new UnderlineRenderData()
  // The bottom of a turned char is its left side, so columns measure the inset from there. The
  // least thickness of 1 px holds for horizontal text only.
  underline.UnderlineBounds = direction.isHorizontal
    ? direction.rect(start, reference.Bounds.Bottom - inset, length, Math.max(thickness, 1))
    : direction.rect(start, reference.Bounds.Left + inset, length, thickness)
  underline.Foreground = runProperty.UnderlineBrush ? new ColorBrush(runProperty.UnderlineBrush) : Foreground
  underline.Opacity = runProperty.Opacity
  underline.containsEffects = runProperty.EffectsArgs.Any()
  underline.isInput = runProperty.Underline === 'InputUnderline'
  underline.DashStyle = runProperty.UnderlineDashStyle
  return underline
}

/** Among the neighbours that are raised or lowered like the run. */
function largestOfScript({ Parts }: LineInfo, run: LineRun): LineRun {
  const isAlike = (part?: LinePart): part is LineRun =>
    part instanceof LineRun && part.RunProperty.FontVariants === run.RunProperty.FontVariants
  // Goes back to the first alike neighbour, even beyond the segment, so that adjoining segments
  // get the same height. Before the first part the index gives undefined, which ends the loop.
  let start = Parts.indexOf(run)
  while (isAlike(Parts[start - 1])) start--
  let largest = Parts[start] as LineRun
  for (let part = Parts[start]; isAlike(part); part = Parts[++start]) {
    // Of equally large runs the first stays.
    if (part.RunProperty.FontSize > largest.RunProperty.FontSize) largest = part
  }
  return largest
}
