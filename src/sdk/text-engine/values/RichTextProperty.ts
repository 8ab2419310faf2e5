import type { Char } from '../text/chars'
import { Dictionary, List } from './collections'
import type { ArrangingType, SizeToContent, VerticalAlignment } from './enums'
import type { ParagraphProperty } from './ParagraphProperty'
import type { RunProperty } from './RunProperty'

/** One laid-out line of a paragraph, in chars. */
export class LineProperty {
  Length = 0
  /** Of the line's first char, from the start of the paragraph. */
  ParagraphOffset = 0
}

/**
 * A piece of rich text in the engine's own form: one run property per char (chars of one run share it), newlines only
 * as "\r\n" pairs, and one paragraph property more than there are pairs.
 */
export class RichTextProperty {
  ParagraphProperties = new List<ParagraphProperty>()
  CharObjects = new List<Char>()
  RunProperties = new List<RunProperty>()
  /** Stored line breaks by paragraph index, from 0. */
  ParagraphLineInfo = new Dictionary<number, List<LineProperty>>()
  /** The document's settings, present only when a whole stored text was read. */
  ArrangingType?: ArrangingType
  SizeToContent?: SizeToContent
  VerticalAlignment?: VerticalAlignment
}

/** What the format painter carries. */
export class TextEditorProperty {
  RunProperty?: RunProperty
  ParagraphProperty?: ParagraphProperty
  TextVerticalAlignment?: VerticalAlignment
  ArrangingType?: ArrangingType
}
