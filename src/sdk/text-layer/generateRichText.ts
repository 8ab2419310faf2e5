/*
 * Turns what the text engine saves into the plain records, tagged with `_type`, that an element
 * stores. The conversion walks down from the text to its paragraphs and on to their runs and
 * markers, and hands brushes, fonts and effects to converters of their own. Several optional parts
 * are spread in only when they have a value, so the stored record has no key for them otherwise.
 * Besides the record, the result depends on the edit mode, which decides whether a link's
 * `isHyperlinkHit` is stored.
 */
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { serviceAccessor } from '../kernel/di/serviceAccessor'
import { colorBrushCreator } from '../model/brushes'
import { fontFamilyCreator } from '../save-info/text/FontFamilyParser'
import type {
  MarkerSaveInfo,
  ParagraphSaveInfo,
  RichTextSaveInfo,
  RunSaveInfo,
} from '../text-engine/saving/saveRecords'
import type { RichText, TextLine, TextMarker, TextRun } from './RichText'
import { textBrushes } from './textBrushes'
import { toStoredEffect } from './textEffectRecords'

/** The stored form of what the engine saves. */
export function generateRichText(record: RichTextSaveInfo): RichText {
  return {
    _type: 'RichText',
    arrangingType: record.arrangingType,
    sizeToContent: record.sizeToContent,
    text: record.text,
    verticalTextAlignment: record.textVerticalAlignment,
    textLines: record.textLines.map(toTextLine),
  }
}

/**
 * The default run takes the same way as the runs of the text, so both have the same stored shape.
 * The direction isn't read from the paragraph: each line is stored as 'LeftToRight'.
 */
function toTextLine(paragraph: ParagraphSaveInfo): TextLine {
  return {
    _type: 'TextLine',
    lines: paragraph.lines.map(({ startOffset, length }) => ({ _type: 'LineProperty', startOffset, length })),
    defaultRunProperty: toTextRun(paragraph.defaultRunProperty),
    fixedLineSpacing: paragraph.fixedLineSpacing,
    indent: paragraph.indent,
    indentLevel: paragraph.indentLevel,
    indentType: paragraph.indentType,
    lineSpacing: paragraph.lineSpacing,
    marginLeft: paragraph.marginLeft,
    spaceAfter: paragraph.spaceAfter,
    spaceBefore: paragraph.spaceBefore,
    textAlignment: paragraph.textAlignment,
    direction: 'LeftToRight',
    textMarker: paragraph.textMarker,
    ...(paragraph.textMarkerStyle && { textMarkerStyle: toTextMarker(paragraph.textMarkerStyle) }),
    textRuns: paragraph.textRuns.map(toTextRun),
  }
}

function toTextMarker({ char, fontFamily, autoNumber }: MarkerSaveInfo): TextMarker {
  return {
    _type: 'TextMarker',
    char: char ?? '',
    fontFamily: fontFamilyCreator(fontFamily),
    ...(autoNumber && {
      autoNumber: { _type: 'AutoNumber', autoNumberType: autoNumber.autoNumberType, startAt: autoNumber.startAt },
    }),
  }
}

function toTextRun(run: RunSaveInfo): TextRun {
  // The engine's form has an empty string for a run without a link. That is falsy, so neither of
  // the link's keys is written for it.
  const { hyperlink, underlineBrush, underlineDashStyle } = run
  // The link's stored key is spelled `hyerlink`, and `generateTextRunSaveInfo` reads that same
  // spelling; renaming it on one side would lose links. Of `extensions` only the last entry's
  // `rawData` is stored: objects loaded in their stored form sit together in one entry, so the
  // whole list comes back.
  return {
    _type: 'TextRun',
    text: run.text,
    background: colorBrushCreator(run.background),
    fontFamily: fontFamilyCreator(run.fontFamily),
    fontSize: run.fontSize,
    fontStyle: run.fontStyle,
    fontVariants: run.fontVariants,
    fontWeight: run.fontWeight,
    foreground: textBrushes.toRecord(run.foreground) as TextRun['foreground'],
    opacity: run.opacity,
    decoration: run.underline === 'Underline' ? 'Underline' : 'None',
    textEffects: run.textEffects.map(toStoredEffect),
    ...(run.extensions?.length && { extensions: run.extensions.at(-1)!.rawData as SaveRecord[] }),
    ...(hyperlink && { hyerlink: hyperlink }),
    // Whoever edits a courseware follows its links only to try them.
    ...(hyperlink && !serviceAccessor.configService.isEditMode() && { isHyperlinkHit: run.isHyperlinkHit }),
    ...(underlineBrush && { underlineBrush: colorBrushCreator(underlineBrush) }),
    ...(underlineDashStyle && {
      dashStyle: { _type: 'DashStyle', dashes: [...underlineDashStyle.dashes], offset: underlineDashStyle.offset },
    }),
  }
}
