import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { Link } from '../links/links'
import { BrushMappingMode, Stretch, TileMode } from './enums'
import { defaultMatrix, defaultRect } from './numberTexts'

/** A brush that fills the whole box with the picture, unless `fields` say otherwise. */
export function imageBrushCreator(source: Link, fields: SaveRecord = {}): SaveRecord {
  return {
    stretch: Stretch.Fill,
    tileMode: TileMode.None,
    viewboxUnits: BrushMappingMode.RelativeToBoundingBox,
    viewportUnits: BrushMappingMode.RelativeToBoundingBox,
    viewbox: { ...defaultRect },
    viewport: { ...defaultRect },
    relativeMatrixTransform: { ...defaultMatrix },
    opacity: 1,
    ...fields,
    source,
    _type: 'ImageBrush',
  }
}
