import type { RunSegment } from '../text/segments'
import { ColorBrush } from '../values/brushes'
import { LayoutConstants } from '../values/constants'
import { GetMaxCharWithoutScript, GetSeriesSameFontVariants } from './arrangeLine'
import { TextCharVisual, UnderlineRenderData, type LineInfo } from './lineRecords'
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
function buildUnderline({ direction }: ParagraphBase, line: LineInfo, { StartOffset, Length }: RunSegment) {
  const chars = line.CharVisuals.GetRange(StartOffset, Length).asArray() as TextCharVisual[]
  const runProperty = chars[0].RunProperty
  const isScript = runProperty.FontVariants !== 'Normal'
  const reference = isScript ? largestOfScript(line, StartOffset) : GetMaxCharWithoutScript(line)
  if (!(reference instanceof TextCharVisual)) return null

  const fontSize = reference.RunProperty.FontSize / (isScript ? 2 : 1)
  const { Foreground, OffsetRatio } = UnderlineSegmentBuilder.GetUnderlineMetadata(runProperty)
  const inset = fontSize / OffsetRatio
  const thickness = fontSize * LayoutConstants.UnderlineHeightRatio
  const length = chars.reduce((sum, char) => sum + direction.length(char.Bounds), 0)
  const start = direction.along(chars[0].Bounds)

  const underline = new UnderlineRenderData()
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

function largestOfScript(line: LineInfo, index: number): TextCharVisual {
  const series = GetSeriesSameFontVariants(line).first((indexes) => indexes.contains(index))
  return series
    .select((member) => line.CharVisuals.get(member) as TextCharVisual)
    .aggregate<TextCharVisual>((largest, char) =>
      char.RunProperty.FontSize > largest.RunProperty.FontSize ? char : largest,
    )!
}
