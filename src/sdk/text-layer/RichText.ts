import type { SaveRecord } from '../kernel/base/SaveRecord'
import type { ColorBrush, LinearGradientBrush } from '../model/brushes'
import type { FontFamily } from '../save-info/text/FontFamilyParser'
import type {
  ArrangingType,
  AutoNumberType,
  FontStyle,
  FontVariants,
  FontWeight,
  IndentType,
  MarkerStyle,
  SizeToContent,
  TextAlignment,
  TextDecoration,
  VerticalAlignment,
} from '../text-engine/values/enums'

/**
 * The text of an element as its model and the courseware hold it. Lengths are px. What a reader of the file doesn't know
 * stands in `_unknownFields`, which is written back.
 */
export interface RichText {
  _type: 'RichText'
  /** Lines, or columns. */
  arrangingType?: ArrangingType
  /** The sides of the box that follow the text; `Width` is the side along the lines. */
  sizeToContent?: SizeToContent
  verticalTextAlignment?: VerticalAlignment
  /** All characters, for information only. */
  text?: string
  textLines: TextLine[]
  _unknownFields?: SaveRecord
}

/** A paragraph. Each but the last ends with "\r\n", at the end of its last run. */
export interface TextLine {
  _type: 'TextLine'
  textRuns: TextRun[]
  /** Formatting of what is typed where no run decides it. */
  defaultRunProperty?: TextRun
  /** 1 is single spacing. Each unit above adds a tenth of the font's natural line height. */
  lineSpacing?: number
  /** Above 0 the pitch of the lines, in place of `lineSpacing`. Never saved. */
  fixedLineSpacing?: number
  textAlignment?: TextAlignment
  /** Of the first line; with `Hanging` of all others. */
  indent?: number
  indentType?: IndentType
  indentLevel?: number
  marginLeft?: number
  spaceBefore?: number
  spaceAfter?: number
  direction?: 'LeftToRight'
  textMarker?: MarkerStyle
  textMarkerStyle?: TextMarker
  /** The lines as they were last laid out, in characters of the paragraph. */
  lines: { _type?: 'LineProperty'; startOffset: number; length: number }[]
  _unknownFields?: SaveRecord
}

export type TextGradient = Omit<LinearGradientBrush, 'opacity'> & { opacity?: number }

/** Characters that look alike. */
export interface TextRun {
  _type: 'TextRun'
  text?: string
  fontFamily?: FontFamily
  fontSize?: number
  fontWeight?: FontWeight
  fontStyle?: FontStyle
  fontVariants?: FontVariants
  foreground?: ColorBrush | TextGradient
  background?: ColorBrush
  opacity?: number
  decoration?: TextDecoration
  underlineBrush?: ColorBrush
  dashStyle?: { _type?: 'DashStyle'; dashes: number[]; offset: number }
  /** The link. The file spells it this way. */
  hyerlink?: string
  /** Of other programs; kept for them. */
  hyperlink?: string
  /** The link was followed. */
  isHyperlinkHit?: boolean
  /** Art effects in the order in which they are drawn: `TextFill`, `TextShadow` and so on. */
  textEffects?: SaveRecord[]
  /** Objects that stand in the text like a character, such as formulas. */
  extensions?: SaveRecord[]
  _unknownTextEffects?: unknown[]
  _unknownFields?: SaveRecord
}

/** The bullet or number of a paragraph. */
export interface TextMarker {
  _type: 'TextMarker' | 'TextMarkerStyle'
  char?: string
  fontFamily?: FontFamily
  fontSize?: number
  autoNumber?: { _type?: 'AutoNumber'; autoNumberType?: AutoNumberType; startAt?: number }
}
