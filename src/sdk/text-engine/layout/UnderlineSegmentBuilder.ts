import type { PropertyManager } from '../text/PropertyManager'
import { RunSegment } from '../text/segments'
import { ColorBrush, type Brush } from '../values/brushes'
import { List } from '../values/collections'
import { LayoutConstants } from '../values/constants'
import type { RunProperty } from '../values/RunProperty'
import { TextCharVisual, type LineInfo } from './lineRecords'

export const UnderlineSegmentBuilder = {
  /**
   * The underlined stretches of a line, in indexes of its char visuals. Each has one formatting, and an embedded
   * element ends it. `lineStart` is the document offset of the line's first char.
   */
  GetUnderLineAndArtSamePropertySegmentList(
    { CharVisuals }: LineInfo,
    lineStart: number,
    propertyManager: PropertyManager,
  ): List<RunSegment> {
    const segments = new List<RunSegment>()
    let segment: RunSegment | null = null
    let last: RunProperty | null = null
    CharVisuals.forEach((visual, index) => {
      if (!(visual instanceof TextCharVisual)) {
        last = null
        return
      }
      const property = propertyManager.GetRunProperty(lineStart + index)
      if (segment && last?.Equals(property)) {
        segment.Length++
      } else {
        segment = new RunSegment(index)
        if (this.IsRunPropertyExistUnderLine(property)) segments.push(segment)
      }
      last = property
    })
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
