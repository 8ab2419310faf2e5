import type { SimpleSegment } from '../text/segments'
import type { ParagraphProperty } from './ParagraphProperty'

/** Every form of a newline becomes "\r\n". An empty or absent text comes back as it is. */
export function PreHandleNewLineByString<Text extends string | null | undefined>(text: Text): Text {
  return (text ? text.replace(/\r\n|\r|\n/g, '\r\n') : text) as Text
}

/** True when the two overlap or touch. */
export function IsSegmentInvalid(segment0: SimpleSegment, segment1: SimpleSegment): boolean {
  if (!segment0 || !segment1) throw new Error('segment0 and segment1 can not be null')
  return segment0.StartOffset <= segment1.EndOffset && segment0.EndOffset >= segment1.StartOffset
}

/** Px from the paragraph's start edge to the first line's text and to its marker; the marker has an extent of its own. */
export function CalculateIndent(property: ParagraphProperty, markerExtent = 0) {
  const { Indent, MarginLeft, HasMarker } = property
  const base = Indent < 0 ? Math.max(MarginLeft + Indent, 0) : MarginLeft
  if (HasMarker) return { textIndent: base + Math.max(Math.abs(Indent), markerExtent), markerIndent: base }
  return { textIndent: base + Math.max(Indent, 0), markerIndent: 0 }
}
