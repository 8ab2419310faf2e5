import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { TextSegment } from '../../text-layer/masks/textEditorMask'
import type { RichText } from '../../text-layer/RichText'

/** Between the box of the element and its text, on every side. Px. */
export const textPadding = 10

/** The hidden characters of a text. */
export interface TextMask {
  _type: 'TextMask'
  textMaskSegments: ({ _type: 'MaskSegmentSaveInfo' } & TextSegment)[]
}

export interface TextRecord extends SaveRecord {
  _type: 'Text'
  richText: RichText
  textMask?: TextMask
}

export function textMaskOf(segments: readonly TextSegment[]): TextMask | undefined {
  if (segments.length === 0) return undefined
  return {
    _type: 'TextMask',
    textMaskSegments: segments.map(({ startOffset, length }) => ({
      _type: 'MaskSegmentSaveInfo',
      startOffset,
      length,
    })),
  }
}
