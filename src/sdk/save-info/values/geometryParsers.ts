import { z } from 'zod'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { SaveRecord } from '../../model/SaveRecord'
import { parseArraySafely, parseEnum, parseNumberSafely, string2boolean } from '../conversions'
import { required_string } from '../fieldSchemas'
import { SaveInfoParser } from '../SaveInfoParser'
import { isKeyedNode, keepUnread, type StoredNode } from '../unknownFields'
import { EFillMode } from './enums'

const geometrySchema = z.looseObject({ geometryType: required_string })

/** What both kinds of outlines have. */
export class Geometry extends SaveInfoParser {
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

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    const adjusts = parseArraySafely(node.Adjusts, (item: StoredNode) => AdjustSaveInfoParser.parse(item, options))
    return keepUnread(node, { _type: this.saveName, ...this.create(node), adjusts }, options.parseService)
  }
}

/** A shape with a path of its own. */
export class CustomGeometrySaveInfoParser extends Geometry {
  static saveName = 'CustomGeometry'

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    return keepUnread(node, { _type: this.saveName, ...this.create(node), path: node.Path }, options.parseService)
  }
}

/** Lists hand over their item, {Kind: node}. */
const contentOf = (item: StoredNode, kind: string): StoredNode => (isKeyedNode(item[kind]) ? item[kind] : item)

/** A handle of a shape, as fractions of its width and height. */
export class AdjustSaveInfoParser extends SaveInfoParser {
  static saveName = 'Adjust'

  static parse(item: StoredNode, { parseService }: ParseOptions = {}): SaveRecord {
    const node = contentOf(item, this.saveName)
    const adjust = {
      _type: this.saveName,
      id: node.Id as string | undefined,
      scaleX: parseNumberSafely(node.ScaleX),
      scaleY: parseNumberSafely(node.ScaleY),
    }
    return keepUnread(node, adjust, parseService)
  }
}

export class ShapePathSaveInfoParser extends SaveInfoParser {
  static saveName = 'ShapePath'

  static parse(item: StoredNode, { parseService }: ParseOptions = {}): SaveRecord {
    const node = contentOf(item, this.saveName)
    const shapePath = {
      _type: this.saveName,
      path: node.Path as string | undefined,
      fillMode: parseEnum(EFillMode, node.FillMode),
      isFilled: string2boolean(node.IsFilled),
      isStroke: string2boolean(node.IsStroke),
      width: parseNumberSafely(node.Width),
      height: parseNumberSafely(node.Height),
    }
    return keepUnread(node, shapePath, parseService)
  }
}
