/*
 * Reads the {Board: form} node into a record and writes it back in the same wrapper. Size, slide
 * ids and theme have fields of their own; the remaining children are handed to the extensions
 * parser, which sorts them into extensions and unknown fields. Writing puts the parts together
 * again in one node.
 */
import { z } from 'zod'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { BoardRecord } from '../../kernel/ids/IStorageService'
import { parseNumberSafely, textItems } from '../conversions'
import { ExtensionsSaveInfoParser } from '../ExtensionsSaveInfoParser'
import {
  optional_number,
  optional_object,
  optional_objectArray,
  optional_string,
  required_stringArray,
} from '../fieldSchemas'
import { nested, readFields } from '../FieldsParser'
import { SaveInfoParser } from '../SaveInfoParser'
import { writeUnread, type StoredNode } from '../unknownFields'
import { ThemeSaveInfoParser } from './ThemeSaveInfoParser'

/** The order of the slides, and what all of them share. */
export class BoardSaveInfoParser extends SaveInfoParser {
  static saveName = 'Board'

  static parse({ Board: node }: { Board: StoredNode }, options: ParseOptions = {}): BoardRecord {
    const board = {
      _type: 'Board',
      slideWidth: parseNumberSafely(node.SlideWidth),
      slideHeight: parseNumberSafely(node.SlideHeight),
      slides: textItems(node.Slides),
      ...readFields(node, { themeForBoard: nested(ThemeSaveInfoParser) }, options),
      extensions: [],
    }
    // The extensions list must exist by now. A child that can be read is taken out of the unknown
    // ones, so without a list to go into it would be lost.
    ExtensionsSaveInfoParser.parse(node, board, { options, isInjectScope: true })
    return board
  }

  static deparse(board: BoardRecord, options: ParseOptions = {}) {
    this.validateInner(board)
    const { slideWidth, slideHeight, themeForBoard } = board
    // The size is written as a pair: with a width of 1280 and no height, the spread adds nothing
    // and both are left out.
    const node: StoredNode = {
      ...(slideWidth && slideHeight && { SlideWidth: slideWidth, SlideHeight: slideHeight }),
      Slides: board.slides.map((id) => ({ Item: id })),
      ThemeForBoard: super.deparse(themeForBoard, options),
      ...this.deparseExtensions(board.extensions, options),
    }
    return { Board: writeUnread(node, board, options.parseService) }
  }

  static deparseExtensions(extensions: SaveRecord[] | undefined, options: ParseOptions): StoredNode {
    return ExtensionsSaveInfoParser.deparseExtensions(extensions, { options, isInjectScope: true })
  }

  static validate(board: unknown) {
    boardSchema.parse(board)
  }
}
/**
 * Strict, so a field that parse adds to the board has to be added here too, or writing reports it.
 */
const boardSchema = z.strictObject({
  _type: optional_string,
  slideWidth: optional_number,
  slideHeight: optional_number,
  slides: required_stringArray,
  themeForBoard: optional_object,
  _unknownFields: optional_object,
  extensions: optional_objectArray,
})
