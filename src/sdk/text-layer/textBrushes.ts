import type { AssetKey } from '../assets/AssetKey'
import { sdkAssets } from '../assets/sdkAssets'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { ahexFormat } from '../kernel/utils/colors'
import { colorBrushCreator } from '../model/brushes'
import { imageBrushCreator } from '../save-info/values/brushCreators'
import { BrushMappingMode, TileMode } from '../save-info/values/enums'
import {
  ColorBrush,
  ImageBrush,
  LinearGradientBrush,
  type Brush,
  type BrushRecord,
  type GradientBrushRecord,
} from '../text-engine/values/brushes'
import type { TextGradient } from './RichText'

/** Pictures that the letters of art text are filled with. Coursewares name them by the files of the first client. */
const materials = [1, 2, 3, 4].map((number) => ({
  name: `material${number}.png`,
  address: sdkAssets[`orvu_images_text_material${number}` as AssetKey],
}))
const materialFolder = 'pack://application:,,,/Vellorax.Resources;component/Resources/ArtText/Material/'

/** Between stored brushes and those of the engine. A brush that can't be shown gives nothing. */
export const textBrushes = {
  toForeground(brush?: SaveRecord): ColorBrush | LinearGradientBrush | undefined {
    if (brush?._type === 'ColorBrush') return brush.color ? new ColorBrush(ahexFormat(brush.color)) : undefined
    if (brush?._type === 'LinearGradientBrush') return toGradient(brush)
    return undefined
  },

  toFill(brush?: SaveRecord): Brush | undefined {
    if (brush?._type === 'ColorBrush') return new ColorBrush(brush.color)
    if (brush?._type === 'LinearGradientBrush') return toGradient(brush)
    if (brush?._type === 'ImageBrush') return new ImageBrush(materialAddress(brush.source?.url ?? ''))
    return undefined
  },

  toColor(brush?: SaveRecord): string | undefined {
    return brush?._type === 'ColorBrush' ? brush.color : undefined
  },

  toRecord(brush?: Brush | BrushRecord | null): SaveRecord | undefined {
    if (!brush) return undefined
    if (brush.Type === 'ColorBrush') return colorBrushCreator(brush.Color)
    return brush.Type === 'ImageBrush' ? imageRecord(brush.Source) : gradientRecord(brush)
  },
}

function toGradient({ startPoint, endPoint, gradientStops = [] }: SaveRecord): LinearGradientBrush {
  return new LinearGradientBrush({
    StartPoint: { X: startPoint?.x, Y: startPoint?.y },
    EndPoint: { X: endPoint?.x, Y: endPoint?.y },
    GradientStops: gradientStops.map(({ color, offset }: SaveRecord) => ({ Color: color, Offset: offset })),
  })
}

function gradientRecord({ StartPoint, EndPoint, GradientStops }: GradientBrushRecord): TextGradient {
  return {
    _type: 'LinearGradientBrush',
    startPoint: { _type: 'Point', x: StartPoint?.X ?? 0, y: StartPoint?.Y ?? 0 },
    endPoint: { _type: 'Point', x: EndPoint?.X ?? 0, y: EndPoint?.Y ?? 0 },
    gradientStops: Array.from(GradientStops, ({ Color, Offset }) => ({
      _type: 'GradientStop',
      color: Color,
      offset: Offset,
    })),
  }
}

function materialAddress(url: string): string {
  const fileName = /[a-z\d]+\.png/.exec(url)?.[0]
  return materials.find(({ name }) => name === fileName)?.address ?? url
}

function imageRecord(address: string): SaveRecord {
  const material = materials.find((known) => known.address === address)
  const source = material
    ? { _type: 'AppUri' as const, url: `${materialFolder}${material.name}` }
    : { _type: 'HttpUri' as const, url: address }
  return imageBrushCreator(source, {
    tileMode: TileMode.Tile,
    viewportUnits: BrushMappingMode.Absolute,
    viewport: { _type: 'Rect', left: 0, top: 0, width: 86, height: 50 },
  })
}
