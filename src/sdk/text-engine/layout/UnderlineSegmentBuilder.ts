import type { PropertyManager } from '../text/PropertyManager'
import { RunSegment } from '../text/segments'
import { ColorBrush, type Brush } from '../values/brushes'
import { List } from '../values/collections'
import { LayoutConstants } from '../values/constants'
import type { RunProperty } from '../values/RunProperty'
import type { LineInfo } from './lineRecords'
import { LineRun } from './LineRun'

export const UnderlineSegmentBuilder = {
  /**
   * The underlined stretches of a line, in indexes of its chars. Each has one formatting, and an embedded
   * element ends it. `lineStart` is the document offset of the line's first char.
   */
  GetUnderLineAndArtSamePropertySegmentList(
    { Parts }: Pick<LineInfo, 'Parts'>,
    lineStart: number,
    propertyManager: PropertyManager,
  ): List<RunSegment> {
    const segments = new List<RunSegment>()
    let segment: RunSegment | undefined
    let last: RunProperty | undefined
    for (const part of Parts) {
      if (!(part instanceof LineRun)) {
        last = undefined
        continue
      }
      const property = propertyManager.GetRunProperty(lineStart + part.Index)
      if (segment && last?.Equals(property)) {
        segment.Length += part.Chars.length
      } else {
        segment = new RunSegment(part.Index, part.Chars.length)
        if (this.IsRunPropertyExistUnderLine(property)) segments.push(segment)
      }
      last = property
    }
    return segments
  },

  /** The stroke's brush, and the share of the font size that it lies inside the text's edge. */
  GetUnderlineMetadata({ Underline, Foreground }: RunProperty): { Foreground: Brush; OffsetRatio: number } {
    if (Underline === 'Underline') {
      return { Foreground, OffsetRatio: LayoutConstants.UnderlineLocationOffsetRatio }
    }
    return {
      Foreground: new ColorBrush(LayoutConstants.InputUnderlineBrush),
      OffsetRatio: LayoutConstants.InputUnderlineLocationOffsetRatio,
    }
  },

  IsRunPropertyExistUnderLine({ Hyperlink, Underline }: RunProperty): boolean {
    return !!Hyperlink || Underline !== 'None'
  },
}
