/*
 * Reads and writes the visual effects of a run, one class for each. The base class does the work
 * from the fields tables; the halo alone adds a step of its own, because its colour is a bare text
 * and not a brush. The map at the end ties the classes to the effect names of the text engine, and
 * its values are registered with the other parsers, where a run finds them by their stored name.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions, SaveInfoParserClass } from '../../kernel/ids/ISaveInfoService'
import type { EffectType } from '../../text-engine/values/enums'
import { anyKind, FieldsParser, number } from '../FieldsParser'
import { formatColor, hexRgba2HexArgb } from '../storedColors'
import type { StoredNode } from '../unknownFields'

export class ShadowEffectSaveInfoParser extends FieldsParser {
  /**
   * Being readonly, the name keeps its literal type, which the map below needs; as a plain string
   * it wouldn't compile.
   */
  static readonly saveName = 'TextShadow'
  protected static fields = {
    opacity: number(1),
    direction: number(0),
    distance: number(0),
    blur: number(0),
    brush: anyKind,
  }
}

export class ReflectionEffectSaveInfoParser extends FieldsParser {
  static readonly saveName = 'TextReflection'
  protected static fields = { opacity: number(1), depth: number(0), distance: number(0) }
}

export class FillEffectSaveInfoParser extends FieldsParser {
  static readonly saveName = 'TextFill'
  protected static fields = { fillBrush: anyKind }
}

export class FrameEffectSaveInfoParser extends FieldsParser {
  static readonly saveName = 'TextFrame'
  /** The file spells the thickness this way. */
  protected static fields = { frameBrush: anyKind, frameOpacity: number(1), frameThinkness: number(1) }
}

export class HaloEffectSaveInfoParser extends FieldsParser {
  static readonly saveName = 'TextHalo'
  protected static fields = {
    // "#80FF0000" is kept as "rgba(255, 0, 0, 0.5)", and a missing colour stays undefined.
    color: (stored: unknown) => formatColor(stored as string | undefined),
    weight: number(1),
    opacity: number(1),
  }

  static deparse(halo: SaveRecord, options?: ParseOptions): StoredNode {
    const written: StoredNode = super.deparse(halo, options)
    // The base class has written the CSS text, so Color is replaced by digits with alpha first.
    // Without a colour there is nothing to convert.
    return halo.color ? { ...written, Color: hexRgba2HexArgb(halo.color) } : written
  }
}

export class PerspectiveEffectSaveInfoParser extends FieldsParser {
  static readonly saveName = 'TextPerspective'
  protected static fields = { angle: number(0), depth: number(0), blur: number(0), opacity: number(1), brush: anyKind }
}

/**
 * Under Halo just a class named "TextHalo" fits, and an effect type without a parser is a compile
 * error.
 */
type ParserOf<Name extends string> = SaveInfoParserClass & { readonly saveName: Name }

/** Of every effect that the text engine knows. */
export const textEffectParsers: { [Type in EffectType]: ParserOf<`Text${Type}`> } = {
  Perspective: PerspectiveEffectSaveInfoParser,
  Halo: HaloEffectSaveInfoParser,
  Shadow: ShadowEffectSaveInfoParser,
  Reflection: ReflectionEffectSaveInfoParser,
  Fill: FillEffectSaveInfoParser,
  Frame: FrameEffectSaveInfoParser,
}
