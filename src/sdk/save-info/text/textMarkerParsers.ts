/*
 * Reads the marker in front of a paragraph, with its numbering and font as nested nodes that have
 * parsers of their own.
 */
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { anyKind, FieldsParser, member, nested, number, text } from '../FieldsParser'
import { assertParseService, type StoredNode } from '../unknownFields'
import { AutoNumberType } from './enums'
import { FontFamilyParser } from './FontFamilyParser'

export class AutoNumberSaveInfoParser extends FieldsParser {
  static saveName = 'AutoNumber'
  /**
   * An unknown numbering name has no substitute here, unlike the marker of a paragraph.
   */
  protected static fields = { autoNumberType: member(AutoNumberType), startAt: number(0) }
}

/** The bullet or number in front of a paragraph. */
export class TextMarkerSaveInfoParser extends FieldsParser {
  static saveName = 'TextMarkerStyle'
  protected static fields = {
    fontFamily: nested(FontFamilyParser),
    fontSize: number(30),
    foreground: anyKind,
    char: text,
    autoNumber: nested(AutoNumberSaveInfoParser),
  }

  static parse(node: StoredNode | undefined, options: ParseOptions = {}) {
    // Checked before the node is looked at, so a missing service throws even where the paragraph
    // has no marker style.
    assertParseService(options.parseService)
    return super.parse(node, options)
  }
}
