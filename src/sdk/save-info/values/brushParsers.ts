import { z } from 'zod'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ParseOptions, SaveInfoParserClass } from '../../kernel/ids/ISaveInfoService'
import type { ColorBrush, GradientStop } from '../../model/brushes'
import { parseArraySafely, parseNumberSafely } from '../conversions'
import { optional_enums, optional_number, optional_object, required_object, required_string } from '../fieldSchemas'
import { FieldsParser, member, number } from '../FieldsParser'
import { UriParser } from '../links/UriParser'
import { SaveInfoParser } from '../SaveInfoParser'
import { formatColor, hexRgba2HexArgb } from '../storedColors'
import { BrushMappingMode, Stretch, TileMode } from './enums'
import { MatrixParser, PointParser, RectParser } from './numberTexts'

/** "#FFFF0000,0.5": a colour and its place from 0 to 1. */
export class GradientStopParser extends SaveInfoParser {
  static saveName = 'GradientStop'

  static parse(text: string): GradientStop {
    const [color, offset] = text.split(',')
    return { _type: 'GradientStop', color: formatColor(color), offset: parseNumberSafely(offset, 0) }
  }

  static deparse({ color, offset }: GradientStop): string {
    return `${hexRgba2HexArgb(color)},${offset}`
  }
}

export class ColorBrushParser extends SaveInfoParser {
  static saveName = 'ColorBrush'
  static isSelfNamed = true

  static parse(text: string): ColorBrush | undefined {
    return text ? { _type: 'ColorBrush', color: formatColor(text.split(',')[0]) } : undefined
  }

  static deparse(brush: ColorBrush) {
    this.validateInner(brush)
    return { ColorBrush: hexRgba2HexArgb(brush.color) }
  }

  static validate(brush: unknown) {
    colorBrushSchema.parse(brush)
  }
}
const colorBrushSchema = z.strictObject({ _type: z.literal('ColorBrush'), color: required_string })

/** Brushes share their fields with other kinds of brushes, so they are written with their kind. */
class BrushParser extends FieldsParser {
  static isSelfNamed = true

  static deparse(brush: SaveRecord, options?: ParseOptions) {
    return { [this.saveName]: super.deparse(brush, options) }
  }
}

const textOr = (parser: SaveInfoParserClass, missing: string) => (stored: unknown) => parser.parse!(stored ?? missing)

export class ImageBrushParser extends BrushParser {
  static saveName = 'ImageBrush'
  protected static fields = {
    source: (stored: unknown, options: ParseOptions) => UriParser.parse(stored as string, options),
    stretch: member(Stretch, 'None'),
    tileMode: member(TileMode, 'None'),
    viewboxUnits: member(BrushMappingMode, 'RelativeToBoundingBox'),
    viewportUnits: member(BrushMappingMode, 'Absolute'),
    viewbox: textOr(RectParser, '0,0,1,1'),
    viewport: textOr(RectParser, '0,0,1,1'),
    relativeMatrixTransform: textOr(MatrixParser, '1,0,0,1,0,0'),
    opacity: number(1),
  }

  static validate(brush: unknown) {
    imageBrushSchema.parse(brush)
  }
}
const imageBrushSchema = z.strictObject({
  _type: z.literal('ImageBrush'),
  source: required_object,
  stretch: optional_enums(Stretch),
  tileMode: optional_enums(TileMode),
  viewboxUnits: optional_enums(BrushMappingMode),
  viewportUnits: optional_enums(BrushMappingMode),
  viewbox: optional_object,
  viewport: optional_object,
  relativeMatrixTransform: optional_object,
  opacity: optional_number,
  _unknownFields: optional_object,
})

/** All stops in one text, separated by blanks. */
function gradientStops(stored: unknown): GradientStop[] {
  const stops = typeof stored === 'string' ? stored.split(' ').filter(Boolean) : []
  return parseArraySafely(stops, (stop: string) => GradientStopParser.parse(stop))
}

class GradientBrushParser extends BrushParser {
  static deparse(brush: SaveRecord, options?: ParseOptions) {
    const stops: GradientStop[] = brush.gradientStops ?? []
    const text = stops.map((stop) => GradientStopParser.deparse(stop)).join(' ')
    return super.deparse({ ...brush, gradientStops: text }, options)
  }
}

export class LinearGradientBrushParser extends GradientBrushParser {
  static saveName = 'LinearGradientBrush'
  protected static fields = {
    startPoint: textOr(PointParser, '0,0'),
    endPoint: textOr(PointParser, '0,1'),
    opacity: number(1),
    gradientStops,
  }
}

export class RadialGradientBrushSaveInfoParser extends GradientBrushParser {
  static saveName = 'RadialGradientBrush'
  protected static fields = {
    center: textOr(PointParser, '0.5,0.5'),
    gradientOrigin: textOr(PointParser, '0.5,0.5'),
    gradientStops,
    radiusX: number(0.5),
    radiusY: number(0.5),
    opacity: number(1),
  }
}
