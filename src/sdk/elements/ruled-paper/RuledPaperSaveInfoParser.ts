/*
 * Converts ruled paper between its stored form and its record, changing the font on the way.
 * Reading puts the font used here on each run, and writing puts the stored font there instead, so
 * a saved paper can be read back with the right one. The plain words are made from the text on
 * each save.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { anyKind, nested, number, text } from '../../save-info/FieldsParser'
import type { FontFamily } from '../../save-info/text/FontFamilyParser'
import { RichTextSaveInfoParser } from '../../save-info/text/RichTextSaveInfoParser'
import type { StoredNode } from '../../save-info/unknownFields'
import type { RichText, TextRun } from '../../text-layer/RichText'
import { elementParser } from '../elementParser'
import { handwriting } from './ruledPaperConstants'

/** Where other programs find the handwriting. */
const storedFont = {
  baseUri: 'pack://application:,,,/Vellorax.Resources;component/Data/Data.xaml',
  source: 'pack://application:,,,/Vellorax.Resources;component/Data/#DravoEnglishHandwriting',
}

/** Ruled paper is always written on by hand, whatever font the file names. */
export class RuledPaperSaveInfoParser extends elementParser('RuledPaper', {
  richText: (stored, options) =>
    withFont(nested(RichTextSaveInfoParser)(stored, options) as RichText | undefined, {
      source: handwriting.fontFamily,
    }),
  lineColor: anyKind,
  background: anyKind,
  opacity: number(1),
  words: text,
}) {
  static deparse(paper: SaveRecord, options?: ParseOptions): StoredNode {
    // May be absent; withFont then passes undefined on.
    const richText: RichText | undefined = paper.richText
    // A text of 'Hi\r\nyou' is stored as 'Hi\nyou'. An empty text gives empty words, since only a
    // missing one falls back to the words that were read.
    const words = richText?.text?.replaceAll('\r', '') ?? paper.words
    return super.deparse({ ...paper, richText: withFont(richText, storedFont), words }, options)
  }
}

/**
 * Builds new lines and runs instead of changing the given ones, so saving does not put the stored
 * font into the record it was handed.
 */
function withFont(richText: RichText | undefined, font: Omit<FontFamily, '_type'>): RichText | undefined {
  // The font comes last in the spread and wins, while other fields of the run's font family are
  // kept.
  const write = (run: TextRun): TextRun => ({ ...run, fontFamily: { ...run.fontFamily, _type: 'FontFamily', ...font } })
  return (
    richText && {
      ...richText,
      textLines: richText.textLines.map((line) => ({
        ...line,
        defaultRunProperty: line.defaultRunProperty && write(line.defaultRunProperty),
        textRuns: line.textRuns.map(write),
      })),
    }
  )
}
