import { z } from 'zod'
import type { ParseOptions } from '../../kernel/ids/ISaveInfoService'
import type { ColorBrush, GradientStop } from '../../model/brushes'
import type { SaveRecord } from '../../model/SaveRecord'
import { parseArraySafely, parseEnum, parseNumberSafely } from '../conversions'
import { optional_enums, optional_number, optional_object, required_object, required_string } from '../fieldSchemas'
import { UriParser } from '../links/UriParser'
import { SaveInfoParser } from '../SaveInfoParser'
import { formatColor, hexRgba2HexArgb } from '../storedColors'
import { keepUnread, type StoredNode } from '../unknownFields'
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

export class ImageBrushParser extends SaveInfoParser {
  static saveName = 'ImageBrush'
  static isSelfNamed = true

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    const text = (name: string, missing: string) => (node[name] as string | undefined) ?? missing
    const brush = {
      _type: 'ImageBrush',
      source: UriParser.parse(node.Source as string, options),
      stretch: parseEnum(Stretch, text('Stretch', 'None')),
      tileMode: parseEnum(TileMode, text('TileMode', 'None')),
      viewboxUnits: parseEnum(BrushMappingMode, text('ViewboxUnits', 'RelativeToBoundingBox')),
      viewportUnits: parseEnum(BrushMappingMode, text('ViewportUnits', 'Absolute')),
      viewbox: RectParser.parse(text('Viewbox', '0,0,1,1')),
      viewport: RectParser.parse(text('Viewport', '0,0,1,1')),
      relativeMatrixTransform: MatrixParser.parse(text('RelativeMatrixTransform', '1,0,0,1,0,0')),
      opacity: parseNumberSafely(node.Opacity, 1),
    }
    return keepUnread(node, brush, options.parseService)
  }

  static deparse(brush: SaveRecord, options?: ParseOptions) {
    return { ImageBrush: super.deparse(brush, options) }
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

/** Both gradients keep their stops in one text, separated by blanks. */
class GradientBrushParser extends SaveInfoParser {
  static isSelfNamed = true

  protected static parseStops(text: unknown): GradientStop[] {
    const stops = typeof text === 'string' ? text.split(' ').filter(Boolean) : []
    return parseArraySafely(stops, (stop: string) => GradientStopParser.parse(stop))
  }

  static deparse({ gradientStops = [], ...brush }: SaveRecord, options?: ParseOptions) {
    const stops = (gradientStops as GradientStop[]).map((stop) => GradientStopParser.deparse(stop)).join(' ')
    return { [this.saveName]: super.deparse({ ...brush, gradientStops: stops }, options) }
  }
}

export class LinearGradientBrushParser extends GradientBrushParser {
  static saveName = 'LinearGradientBrush'

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    const brush = {
      _type: 'LinearGradientBrush',
      startPoint: PointParser.parse((node.StartPoint as string) || '0,0'),
      endPoint: PointParser.parse((node.EndPoint as string) || '0,1'),
      opacity: parseNumberSafely(node.Opacity, 1),
      gradientStops: this.parseStops(node.GradientStops),
    }
    return keepUnread(node, brush, options.parseService)
  }
}

export class RadialGradientBrushSaveInfoParser extends GradientBrushParser {
  static saveName = 'RadialGradientBrush'

  static parse(node: StoredNode, options: ParseOptions = {}): SaveRecord {
    const brush = {
      _type: 'RadialGradientBrush',
      center: PointParser.parse((node.Center as string) || '0.5,0.5'),
      gradientOrigin: PointParser.parse((node.GradientOrigin as string) || '0.5,0.5'),
      gradientStops: this.parseStops(node.GradientStops),
      radiusX: parseNumberSafely(node.RadiusX, 0.5),
      radiusY: parseNumberSafely(node.RadiusY, 0.5),
      opacity: parseNumberSafely(node.Opacity, 1),
    }
    return keepUnread(node, brush, options.parseService)
  }
}
