/*
 * Describes how an element's visual effects are read from and written to the file. Each class
 * gives its stored name and a table of field readers with their defaults, and leaves the work to
 * `FieldsParser`. Mirror and glow override parts of that: a mirror yields a record even without
 * content, and a glow's colour is converted in both directions.
 */
import { z } from 'zod'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import { ahexFormat } from '../../kernel/utils/colors'
import type { Glow, Mirror } from '../../model/elementEffects'
import { optional_number, optional_object, optional_string } from '../fieldSchemas'
import { anyKind, FieldsParser, number } from '../FieldsParser'
import { hexRgba2HexRgba } from '../storedColors'
import type { StoredNode } from '../unknownFields'
import { defaultMatrix, MatrixParser } from '../values/numberTexts'

export class MirrorParser extends FieldsParser {
  static saveName = 'Mirror'
  protected static fields = {}

  /** Being there is all that it says. */
  static parse(node: StoredNode | undefined, options?: ParseOptions) {
    // The fallback keeps an empty mirror node from reading as no mirror at all.
    return super.parse(node, options) ?? ({ _type: 'Mirror' } satisfies Mirror)
  }
}

export class DropShadowParser extends FieldsParser {
  static saveName = 'DropShadow'
  protected static fields = {
    offset: number(0),
    angle: number(0),
    shadowBrush: anyKind,
    opacity: number(1),
    blurRadius: number(1),
  }
}

export class PerspectiveShadowParser extends FieldsParser {
  static saveName = 'PerspectiveShadow'
  protected static fields = {
    offsetY: number(0),
    // The default matrix is copied, so that changing one shadow's record can't change the default
    // for the others.
    shadowMatrix: (stored: unknown) => MatrixParser.parse(stored as string | undefined) ?? { ...defaultMatrix },
    shadowBrush: anyKind,
    opacity: number(1),
    blurRadius: number(1),
  }
}

export class ReflectionParser extends FieldsParser {
  static saveName = 'Reflection'
  protected static fields = { offsetY: number(0), opacity: number(1), opacityMask: anyKind }
}

export class GlowParser extends FieldsParser {
  static saveName = 'Glow'
  protected static fields = {
    // The only colour of the file that has alpha last.
    color: (stored: unknown) => (stored ? ahexFormat(stored as string) : undefined),
    opacity: number(1),
    blurRadius: number(1),
  }

  static deparse(glow: Partial<Glow>, options?: ParseOptions): StoredNode {
    const written: StoredNode = super.deparse(glow, options)
    // Set after the spread, so that this form of the colour replaces whatever the general writer
    // made of it. A glow without a colour keeps the general result.
    return glow.color ? { ...written, Color: hexRgba2HexRgba(glow.color) } : written
  }

  /**
   * Throws on a field that the schema doesn't list. The schema is a constant below the class,
   * which works because it is read when `validate` is called, not when the class is defined.
   */
  static validate(glow: unknown) {
    glowSchema.parse(glow)
  }
}
const glowSchema = z.strictObject({
  _type: z.literal('Glow'),
  color: optional_string,
  opacity: optional_number,
  blurRadius: optional_number,
  _unknownFields: optional_object,
})
