import { compact } from 'lodash-es'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import {
  AutoNumberSaveInfo,
  fillRecord,
  MarkerSaveInfo,
  ParagraphSaveInfo,
  RichTextSaveInfo,
  RunSaveInfo,
  type ExtCharSaveInfo,
} from '../text-engine/saving/saveRecords'
import { ArrangingType, FontVariants, SizeToContent, VerticalAlignment } from '../text-engine/values/enums'
import type { RichText, TextLine, TextMarker, TextRun } from './RichText'
import { textBrushes } from './textBrushes'
import { toEngineEffect } from './textEffectRecords'

/** The engine breaks lines at plain spaces only. Hosts also hand in numbers. */
export function fixText(text?: string | number | null): string {
  return String(text ?? '').replaceAll('\u00a0', ' ')
}

/** Newer programs may store values that this engine doesn't know. */
const isOneOf = <Name extends string>(names: Record<Name, Name>, value?: string): value is Name =>
  value !== undefined && Object.hasOwn(names, value)

/** The form in which the engine loads a stored text. Records of hosts may have null in place of any part. */
export function generateRichTextSaveInfo(richText: RichText): RichTextSaveInfo {
  const record = new RichTextSaveInfo()
  const { arrangingType, sizeToContent, verticalTextAlignment } = richText
  record.arrangingType = isOneOf(ArrangingType, arrangingType) ? arrangingType : 'Horizontal'
  record.sizeToContent = isOneOf(SizeToContent, sizeToContent) ? sizeToContent : 'WidthAndHeight'
  record.textVerticalAlignment = isOneOf(VerticalAlignment, verticalTextAlignment) ? verticalTextAlignment : 'Top'
  record.text = richText.text ?? ''
  record.textLines = (richText.textLines ?? []).map(toParagraph)
  return record
}

function toParagraph(line: TextLine): ParagraphSaveInfo {
  const { indent, indentLevel, indentType, lineSpacing, fixedLineSpacing } = line
  const { marginLeft, spaceAfter, spaceBefore, textAlignment, textMarker } = line
  return fillRecord(new ParagraphSaveInfo(), {
    defaultRunProperty: generateTextRunSaveInfo(line.defaultRunProperty),
    indent,
    indentLevel,
    indentType,
    lineSpacing,
    fixedLineSpacing,
    marginLeft,
    spaceAfter,
    spaceBefore,
    textAlignment,
    textMarker,
    textMarkerStyle: line.textMarkerStyle && toMarker(line.textMarkerStyle),
    lines: line.lines?.map(({ startOffset, length }) => ({ startOffset, length })),
    textRuns: line.textRuns?.map(generateTextRunSaveInfo),
  })
}

function toMarker({ char, fontFamily, fontSize, autoNumber }: TextMarker): MarkerSaveInfo {
  return fillRecord(new MarkerSaveInfo(), {
    char,
    fontFamily: fontFamily?.source,
    fontSize,
    autoNumber:
      autoNumber &&
      fillRecord(new AutoNumberSaveInfo(), { autoNumberType: autoNumber.autoNumberType, startAt: autoNumber.startAt }),
  })
}

/** A missing run looks as the engine's new text does. */
export function generateTextRunSaveInfo(given?: Partial<TextRun> | null): RunSaveInfo {
  const run = given ?? {}
  const { fontSize, fontStyle, fontWeight, fontVariants, opacity, isHyperlinkHit, dashStyle } = run
  const record = fillRecord(new RunSaveInfo(), {
    text: fixText(run.text),
    fontSize,
    fontStyle,
    fontWeight,
    // Files know variants that the engine doesn't draw.
    fontVariants: fontVariants && FontVariants[fontVariants],
    fontFamily: run.fontFamily?.source,
    background: textBrushes.toColor(run.background),
    foreground: textBrushes.toForeground(run.foreground),
    opacity,
    underline: isUnderlined(run) ? 'Underline' : 'None',
    hyperlink: run.hyerlink ?? '',
    isHyperlinkHit,
    textEffects: compact(run.textEffects?.map(toEngineEffect)),
    underlineDashStyle: dashStyle && { offset: dashStyle.offset, dashes: dashStyle.dashes },
    underlineBrush: textBrushes.toColor(run.underlineBrush),
  })
  if (run.extensions?.length) record.extensions = toEngineObjects(run.extensions)
  return record
}

function isUnderlined(run: Partial<TextRun> & { underline?: string }) {
  return (run.decoration || run.underline) === 'Underline'
}

/**
 * Elements may hand in objects in the engine's own form, which says how to show them and carries what is stored. Objects
 * as they are stored take no room in the text, and come back out of it.
 */
function toEngineObjects(extensions: SaveRecord[]): ExtCharSaveInfo[] {
  const isEngineForm = extensions.some((extension) => 'rawData' in extension)
  return isEngineForm ? (extensions as ExtCharSaveInfo[]) : [{ rawData: extensions }]
}

export interface DefaultRunStyle {
  fontFamily?: string
  fontSize?: number
  foreground?: SaveRecord
  fontWeight?: RunSaveInfo['fontWeight']
  fontStyle?: RunSaveInfo['fontStyle']
  opacity?: number
}

/** How new text looks. What is missing, empty or 0 is the engine's choice. */
export function generateDefaultTextRunSaveInfo(style: DefaultRunStyle): RunSaveInfo {
  const { fontFamily, fontSize, fontWeight, fontStyle, opacity } = style
  return fillRecord(new RunSaveInfo(), {
    fontFamily: fontFamily || undefined,
    fontSize: fontSize || undefined,
    foreground: textBrushes.toForeground(style.foreground),
    fontWeight: fontWeight || undefined,
    fontStyle: fontStyle || undefined,
    opacity: opacity || undefined,
  })
}
