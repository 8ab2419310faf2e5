import { isNil, omitBy } from 'lodash-es'
import { ColorBrush, type BrushRecord } from '../values/brushes'
import { EditorDefaults } from '../values/constants'
import type {
  ArrangingType,
  AutoNumberType,
  FontStyle,
  FontVariants,
  FontWeight,
  IndentType,
  MarkerStyle,
  RunUnderline,
  SizeToContent,
  TextAlignment,
  VerticalAlignment,
} from '../values/enums'
import type { UnderlineDashStyle } from '../values/RunProperty'
import type { EffectSaveInfo } from '../values/textEffects'

/**
 * The save form of a rich text: plain records whose field names, and their order, are the keys that are stored.
 * Lengths are px.
 */
export class RichTextSaveInfo {
  sizeToContent: SizeToContent = 'Width'
  arrangingType: ArrangingType = 'Horizontal'
  textVerticalAlignment: VerticalAlignment = 'Top'
  textLines: ParagraphSaveInfo[] = []
  /** The plain text, newlines included. */
  text = ''
}

export class RunSaveInfo {
  text = ''
  fontSize: number = EditorDefaults.DefaultFontSize
  fontVariants: FontVariants = 'Normal'
  fontStyle: FontStyle = 'Normal'
  fontWeight: FontWeight = 'Normal'
  fontFamily: string = EditorDefaults.DefaultFontFamily
  background = 'transparent'
  foreground: BrushRecord = new ColorBrush(EditorDefaults.DefaultBrush)
  opacity = 1
  underline: RunUnderline = 'None'
  hyperlink: string | null = null
  textEffects: EffectSaveInfo[] = []
  isHyperlinkHit = false
  underlineDashStyle?: UnderlineDashStyle = undefined
  underlineBrush?: string | null
  /** Only on a run that stands for embedded elements. */
  extensions?: ExtCharSaveInfo[]
}

export class ParagraphSaveInfo {
  textMarkerStyle: MarkerSaveInfo | null = null
  /** The marker as a preset; "None" also for one that matches no preset. */
  textMarker: MarkerStyle = 'None'
  /** Line breaks as they were laid out; none when there was no layout. */
  lines: LineSaveInfo[] = []
  indentType: IndentType = 'FirstLine'
  lineSpacing = 1
  textAlignment: TextAlignment = 'Left'
  textRuns: RunSaveInfo[] = []
  defaultRunProperty = new RunSaveInfo()
  marginLeft = 0
  /** Not negative when written: `indentType` holds the sign. */
  indent = 0
  spaceBefore = 0
  spaceAfter = 0
  indentLevel = 0
  fixedLineSpacing = 0
}

export class MarkerSaveInfo {
  fontFamily = ''
  char: string | null = null
  autoNumber: AutoNumberSaveInfo | null = null
  fontSize = 0

  IsEmpty(): boolean {
    return !this.char
  }

  Clone(): MarkerSaveInfo {
    return Object.assign(new MarkerSaveInfo(), this)
  }
}

export class AutoNumberSaveInfo {
  autoNumberType: AutoNumberType = 'Nil'
  startAt = 0
}

/** In chars. */
export class LineSaveInfo {
  length = 0
  startOffset = 0
}

/** One embedded element. The engine writes only `rawData`; the other keys come from whoever made the record. */
export class ExtCharSaveInfo {
  text?: string
  size?: { Width?: number; Height?: number }
  style?: Record<string, unknown>
  type?: string
  className?: string
  logicalCenter?: { X?: number; Y?: number }
  rawData?: unknown
}

/** Replaces defaults by what is given. Files and other versions write null for what they lack. */
export function fillRecord<Target extends object>(
  target: Target,
  fields?: { [Key in keyof Target]?: Target[Key] | null } | null,
): Target {
  return Object.assign(target, omitBy(fields, isNil))
}
