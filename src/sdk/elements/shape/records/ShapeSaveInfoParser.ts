import { isEqual } from 'lodash-es'
import { z } from 'zod'
import type { ParseOptions, SaveInfoParserClass } from '../../../kernel/ids/ISaveInfoService'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { ElementSaveInfoParser } from '../../../save-info/elements/ElementSaveInfoParser'
import {
  optional_enums,
  optional_number,
  optional_object,
  optional_objectArray,
  optional_string,
} from '../../../save-info/fieldSchemas'
import {
  anyKind,
  FieldsParser,
  member,
  nested,
  number,
  readFields,
  text,
  type FieldReaders,
} from '../../../save-info/FieldsParser'
import { parseArraySafely } from '../../../save-info/conversions'
import { SaveInfoParser } from '../../../save-info/SaveInfoParser'
import { RichTextSaveInfoParser } from '../../../save-info/text/RichTextSaveInfoParser'
import { keepUnread, type StoredNode } from '../../../save-info/unknownFields'
import { DashStyleSaveInfoParser } from '../../../save-info/values/DashStyleSaveInfoParser'
import { ELineType } from '../../../save-info/values/enums'
import { ShapePathSaveInfoParser } from '../../../save-info/values/geometryParsers'
import { ThicknessSaveInfoParser } from '../../../save-info/values/numberTexts'
import { elementTextPlace } from '../geometry/textLayout'
import { LineEndLength, LineEndType, LineEndWidth, PenLineCap, PenLineJoin, type ShapeRecord } from './ShapeRecord'
import { lineTypeOf } from './shapeTypes'

const shapePaths = (stored: unknown, options: ParseOptions) =>
  parseArraySafely(stored, (item: StoredNode) => ShapePathSaveInfoParser.parse(item, options))

class ArrowSaveInfoParser extends FieldsParser {
  static saveName = 'Arrow'
  protected static fields = { type: member(LineEndType), width: member(LineEndWidth), length: member(LineEndLength) }
}

export class LineSaveInfoParser extends FieldsParser {
  static saveName = 'Line'
  protected static fields = { headEnd: nested(ArrowSaveInfoParser), tailEnd: nested(ArrowSaveInfoParser) }
}

export class PenSettingSaveInfoParser extends FieldsParser {
  static saveName = 'PenSetting'
  protected static fields = {
    dashStyle: nested(DashStyleSaveInfoParser),
    lineCap: member(PenLineCap),
    lineJoin: member(PenLineJoin),
  }
}

class ShapePathsExtensionSaveInfoParser extends FieldsParser {
  static saveName = 'ShapePathsExtension'
  protected static fields = { shapePathList: shapePaths }
}

const shapeFields: FieldReaders = {
  foreground: anyKind,
  background: anyKind,
  geometry: anyKind,
  path: text,
  shapePaths,
  opacity: number(1),
  textContainerMargin: nested(ThicknessSaveInfoParser),
  textMargin: nested(ThicknessSaveInfoParser),
  textWidth: number(),
  thickness: number(),
  lineType: member(ELineType),
  inlineText: (stored, options) =>
    nested(RichTextSaveInfoParser)((stored as StoredNode | undefined)?.RichText, options),
}

/** Newer files hold these twice. The extension wins, and older programs read the other one. */
const extendedFields: [field: string, name: string, extension: string, parser: SaveInfoParserClass][] = [
  ['line', 'Line', 'LineExtension', LineSaveInfoParser],
  ['penSetting', 'PenSetting', 'PenSettingExtension', PenSettingSaveInfoParser],
]

export class ShapeSaveInfoParser extends ElementSaveInfoParser {
  static saveName = 'Shape'

  static parse(node: StoredNode, options: ParseOptions = {}): ShapeRecord {
    const record: SaveRecord = {
      ...this.parseBase(node, options),
      ...readFields(node, shapeFields, options),
      _type: 'Shape',
    }
    for (const [field, name, extension, parser] of extendedFields)
      record[field] = nested(parser)(node[extension] ?? node[name], options)
    if (node.ShapePathsExtension)
      record.shapePathsExtension = ShapePathsExtensionSaveInfoParser.parse(
        node.ShapePathsExtension as StoredNode,
        options,
      )
    const shape = keepUnread(node, record, options.parseService) as ShapeRecord

    const { geometry } = shape
    if (geometry?._type === 'CustomGeometry' && geometry.path) shape.path = geometry.path
    const hasTextPlace = ['TextContainerMargin', 'TextWidth', 'TextMargin'].every((name) => node[name] !== undefined)
    return hasTextPlace ? shape : { ...shape, ...elementTextPlace(shape as ShapeRecord & SizedRecord, geometry) }
  }

  static deparse(shape: ShapeRecord, options: ParseOptions = {}): StoredNode {
    const record = { ...shape, lineType: shape.lineType && lineTypeOf(shape.lineType) }
    const written = SaveInfoParser.deparse(record, options) as StoredNode
    if (shape.inlineText) written.InlineText = { RichText: written.InlineText }
    for (const [field, name, extension, parser] of extendedFields) {
      // What was changed since has to reach the copy that is read again.
      if (!(extension in written) || isEqual(parser.parse!(written[extension], options), shape[field])) continue
      if (name in written) written[extension] = written[name]
      else delete written[extension]
    }
    return written
  }

  static validate(shape: unknown) {
    shapeSchema.parse(shape)
  }
}

type SizedRecord = { width: number; height: number }

const shapeSchema = z.strictObject({
  ...ElementSaveInfoParser.elementValidateSchema,
  _type: z.literal('Shape'),
  foreground: optional_object,
  background: optional_object,
  geometry: optional_object,
  shapePathsExtension: optional_object,
  penSetting: optional_object,
  inlineText: optional_object,
  line: optional_object,
  textContainerMargin: optional_object,
  textMargin: optional_object,
  path: optional_string,
  shapePaths: optional_objectArray,
  opacity: optional_number,
  textWidth: optional_number,
  thickness: optional_number,
  lineType: optional_enums(ELineType),
})
