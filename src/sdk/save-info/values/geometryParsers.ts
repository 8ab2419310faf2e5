import { z } from 'zod'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { parseArraySafely } from '../conversions'
import { required_string } from '../fieldSchemas'
import { boolean, FieldsParser, member, number, text } from '../FieldsParser'
import { isKeyedNode, type StoredNode } from '../unknownFields'
import { EFillMode } from './enums'

const geometrySchema = z.looseObject({ geometryType: required_string })

/** What both kinds of outlines have. */
export class Geometry extends FieldsParser {
  static isSelfNamed = true

  static create(node: StoredNode) {
    return { geometryType: node.GeometryType as string }
  }

  static deparse(record: SaveRecord, options?: ParseOptions) {
    return { [this.saveName]: super.deparse(record, options) }
  }

  static validate(record: unknown) {
    geometrySchema.parse(record)
  }
}

/** A named shape, bent by its adjust points. */
export class PresetGeometrySaveInfoParser extends Geometry {
  static saveName = 'PresetGeometry'
  protected static fields = {
    geometryType: text,
    adjusts: (stored: unknown, options: ParseOptions) =>
      parseArraySafely(stored, (item: StoredNode) => AdjustSaveInfoParser.parse(item, options)),
  }
}

/** A shape with a path of its own. */
export class CustomGeometrySaveInfoParser extends Geometry {
  static saveName = 'CustomGeometry'
  protected static fields = { geometryType: text, path: text }
}

/** Takes the item of a list, {Kind: node}, as well as the node alone. */
class ItemParser extends FieldsParser {
  static parse(item: StoredNode, options?: ParseOptions) {
    const node = item[this.saveName]
    return super.parse(isKeyedNode(node) ? node : item, options)
  }
}

/** A handle of a shape, as fractions of its width and height. */
export class AdjustSaveInfoParser extends ItemParser {
  static saveName = 'Adjust'
  protected static fields = { id: text, scaleX: number(), scaleY: number() }
}

export class ShapePathSaveInfoParser extends ItemParser {
  static saveName = 'ShapePath'
  protected static fields = {
    path: text,
    fillMode: member(EFillMode),
    isFilled: boolean,
    isStroke: boolean,
    width: number(),
    height: number(),
  }
}
