/*
 * Reads and writes paragraphs together with their runs and laid out lines. Reading follows the
 * fields table and needs a parse service, whereas writing lists the children by hand and passes
 * each run through writeRun. What the record kept as unread is added last.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { anyKind, FieldsParser, listOfAnyKind, member, nested, number, text } from '../FieldsParser'
import { SaveInfoParser } from '../SaveInfoParser'
import { assertParseService, writeUnread, type StoredNode } from '../unknownFields'
import { IndentType, MarkerStyle, TextAlignment } from './enums'
import { TextMarkerSaveInfoParser } from './textMarkerParsers'
import { TextRunSaveInfoParser } from './TextRunSaveInfoParser'

/** One line of a paragraph, as it was last laid out. */
export class LineSaveInfoParser extends FieldsParser {
  static saveName = 'LineProperty'
  static isSelfNamed = true
  protected static fields = { startOffset: number(0), length: number(1) }

  /**
   * The result already carries its name, so a paragraph can put it into Lines without wrapping it.
   */
  static deparse({ startOffset, length }: SaveRecord) {
    return { LineProperty: { StartOffset: startOffset, Length: length } }
  }
}

/** A paragraph. */
export class TextLineSaveInfoParser extends FieldsParser {
  static saveName = 'TextLine'
  protected static fields = {
    indent: number(0),
    indentLevel: number(0),
    indentType: member(IndentType),
    lineSpacing: number(1),
    textAlignment: member(TextAlignment),
    // A name that MarkerStyle doesn't have, such as "Star", ends as None, so the field is never
    // undefined after reading.
    textMarker: (stored: unknown) => member(MarkerStyle)(stored, {}) ?? MarkerStyle.None,
    textRuns: listOfAnyKind,
    defaultRunProperty: anyKind,
    marginLeft: number(0),
    textMarkerStyle: nested(TextMarkerSaveInfoParser),
    spaceBefore: number(0),
    spaceAfter: number(0),
    direction: text,
    lines: listOfAnyKind,
  }

  static parse(node: StoredNode | undefined, options: ParseOptions = {}) {
    assertParseService(options.parseService)
    return super.parse(node, options)
  }

  static deparse(line: SaveRecord, options: ParseOptions = {}): StoredNode {
    const { defaultRunProperty: defaultRun, textMarkerStyle } = line
    // The order of these children is the order in the file, and the round trip test compares it.
    // The default run is stored under its own type, the other runs under TextRun.
    const written: StoredNode = {
      Indent: line.indent,
      IndentLevel: line.indentLevel,
      IndentType: line.indentType,
      LineSpacing: line.lineSpacing,
      Lines: (line.lines ?? []).map((item: SaveRecord) => LineSaveInfoParser.deparse(item)),
      ...(defaultRun && { DefaultRunProperty: { [defaultRun._type]: writeRun(defaultRun, options) } }),
      Direction: line.direction,
      MarginLeft: line.marginLeft,
      SpaceAfter: line.spaceAfter,
      SpaceBefore: line.spaceBefore,
      TextAlignment: line.textAlignment,
      TextMarker: line.textMarker || MarkerStyle.None,
      TextRuns: (line.textRuns ?? []).map((run: SaveRecord) => ({ TextRun: writeRun(run, options) })),
      ...(textMarkerStyle && { TextMarkerStyle: SaveInfoParser.deparse(textMarkerStyle, options) }),
    }
    // Unread children fill just the names that are null or undefined so far, so a value set on the
    // record wins over the stored one.
    return writeUnread(written, line, options.parseService)
  }
}

/**
 * Used for the default run and the ordinary runs alike, so that both store dashes the same way.
 */
function writeRun(run: SaveRecord, options: ParseOptions): StoredNode {
  const written = TextRunSaveInfoParser.deparse(run, options)
  const dashStyle = written.DashStyle as StoredNode | undefined
  // A dash style without dashes gets an empty list, so Dashes is present whenever DashStyle is.
  // Children other than these two are not carried over.
  if (dashStyle) written.DashStyle = { Dashes: dashStyle.Dashes ?? [], Offset: dashStyle.Offset }
  return written
}
