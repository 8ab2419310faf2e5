import { z } from 'zod'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../../kernel/ids/ISaveInfoService'
import { parseArraySafely, parseNumberSafely } from '../../../save-info/conversions'
import {
  optional_boolean,
  optional_enums,
  optional_number,
  optional_numberArray,
  optional_object,
  optional_objectArray,
  optional_string,
} from '../../../save-info/fieldSchemas'
import {
  anyKind,
  boolean,
  FieldsParser,
  listOfAnyKind,
  member,
  nested,
  number,
  text,
} from '../../../save-info/FieldsParser'
import type { StoredNode } from '../../../save-info/unknownFields'
import { ThicknessSaveInfoParser } from '../../../save-info/values/numberTexts'
import { elementParser } from '../../elementParser'
import { RemarkSaveInfoParser } from '../../remark/RemarkSaveInfoParser'
import { textCreator } from '../../text/textCreator'
import { TextSaveInfoParser } from '../../text/textParsers'
import { tableDefaults, TableSkinKey } from './tableRecords'

const numbers = (stored: unknown) => parseArraySafely(stored, ({ Item }: StoredNode) => parseNumberSafely(Item))

const schemaOf = (kind: string, fields: z.ZodRawShape) =>
  z.strictObject({ _type: z.literal(kind), _unknownFields: optional_object, ...fields })

export class TableCellOutlineSaveInfoParser extends FieldsParser {
  static saveName = 'TableCellOutline'
  protected static fields = { thickness: number(), lineType: text, foreground: anyKind }

  static validate(outline: unknown) {
    outlineSchema.parse(outline)
  }
}
const outlineSchema = schemaOf('TableCellOutline', {
  thickness: optional_number,
  lineType: optional_string,
  foreground: optional_object,
})

const outline = nested(TableCellOutlineSaveInfoParser)

export class TableCellBoundsOutlineExtensionSaveInfoParser extends FieldsParser {
  static saveName = 'TableCellBoundsOutlineExtension'
  protected static fields = {
    leftOutline: outline,
    rightOutline: outline,
    topOutline: outline,
    bottomOutline: outline,
  }

  static validate(extension: unknown) {
    boundsOutlineSchema.parse(extension)
  }
}
const boundsOutlineSchema = schemaOf('TableCellBoundsOutlineExtension', {
  leftOutline: optional_object,
  rightOutline: optional_object,
  topOutline: optional_object,
  bottomOutline: optional_object,
})

export class TableCellTextMarginExtensionSaveInfoParser extends FieldsParser {
  static saveName = 'TableCellTextMarginExtension'
  protected static fields = { textMargin: nested(ThicknessSaveInfoParser) }

  static validate(extension: unknown) {
    textMarginSchema.parse(extension)
  }
}
const textMarginSchema = schemaOf('TableCellTextMarginExtension', { textMargin: optional_object })

/** A cell whose text is missing or can't be read is blank. */
function cellText(stored: unknown, options: ParseOptions) {
  const text: SaveRecord = stored ? TextSaveInfoParser.parse(stored as StoredNode, options) : textCreator()
  return text.richText ? text : { ...text, richText: textCreator().richText }
}

export class CellSaveInfoParser extends FieldsParser {
  static saveName = 'Cell'
  protected static fields = {
    text: cellText,
    hMerged: boolean,
    vMerged: boolean,
    rowSpan: number(1),
    columnSpan: number(1),
    background: anyKind,
    isErasable: boolean,
    remark: nested(RemarkSaveInfoParser),
    tableCellBoundsOutlineExtension: nested(TableCellBoundsOutlineExtensionSaveInfoParser),
    tableCellTextMarginExtension: nested(TableCellTextMarginExtensionSaveInfoParser),
  }

  static validate(cell: unknown) {
    cellSchema.parse(cell)
  }
}
const cellSchema = schemaOf('Cell', {
  text: optional_object,
  hMerged: optional_boolean,
  vMerged: optional_boolean,
  rowSpan: optional_number,
  columnSpan: optional_number,
  background: optional_object,
  isErasable: optional_boolean,
  tableCellBoundsOutlineExtension: optional_object,
  tableCellTextMarginExtension: optional_object,
  remark: optional_object,
})

export class RowSaveInfoParser extends FieldsParser {
  static saveName = 'Row'
  protected static fields = { height: number(tableDefaults.rowHeight), cells: listOfAnyKind }
}

export class RowSkinDetailSaveInfoParser extends FieldsParser {
  static saveName = 'RowSkinDetail'
  protected static fields = { fill: anyKind }

  static validate(detail: unknown) {
    rowSkinSchema.parse(detail)
  }
}
const rowSkinSchema = schemaOf('RowSkinDetail', { fill: optional_object })

export class SkinSaveInfoParser extends FieldsParser {
  static saveName = 'Skin'
  protected static fields = {
    headerFill: anyKind,
    rowSkins: listOfAnyKind,
    strokeThickness: number(1),
    stroke: anyKind,
    dash: numbers,
    tableSkin: member(TableSkinKey),
    headerForeground: anyKind,
    headerFontSize: number(28),
  }

  static validate(skin: unknown) {
    skinSchema.parse(skin)
  }
}
const skinSchema = schemaOf('Skin', {
  headerFill: optional_object,
  rowSkins: optional_objectArray,
  strokeThickness: optional_number,
  stroke: optional_object,
  dash: optional_numberArray,
  tableSkin: optional_enums(TableSkinKey),
  headerForeground: optional_object,
  headerFontSize: optional_number,
})

export const TableSaveInfoParser = elementParser('Table', {
  cellHPadding: number(tableDefaults.padding),
  cellVPadding: number(tableDefaults.padding),
  skin: nested(SkinSaveInfoParser),
  columnWidths: numbers,
  rows: listOfAnyKind,
})
