import type { Rect } from '../../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { uuid } from '../../../kernel/utils/uuid'
import { colorBrushCreator } from '../../../model/brushes'
import { ELineType } from '../../../save-info/values/enums'
import { thicknessOf, type LineRecord, type ShapeGeometry, type ShapeRecord, type ShapeTextPlace } from './ShapeRecord'
import { lineTypeOf } from './shapeTypes'

export interface NewShape extends Rect, Partial<ShapeTextPlace> {
  /** CSS colours. */
  stroke: string
  fill: string
  strokeWidth: number
  /** Only taken with `isPath`: lines have none. */
  path?: string
  isPath?: boolean
  lineType?: ELineType | number
  geometry?: ShapeGeometry
  line?: LineRecord
  id?: string
  slideId?: string
}

export function shapeCreator(options: NewShape): ShapeRecord {
  const { x, y, width, height, path, line } = options
  return {
    _type: 'Shape',
    id: options.id ?? uuid(),
    slideId: options.slideId ?? serviceAccessor.stageService.getCurrSlideId(),
    x,
    y,
    width,
    height,
    opacity: 1,
    foreground: colorBrushCreator(options.stroke),
    background: colorBrushCreator(options.fill),
    geometry: options.geometry,
    thickness: options.strokeWidth,
    lineType: lineTypeOf(options.lineType || ELineType.None),
    textWidth: options.textWidth ?? width,
    textMargin: options.textMargin ?? thicknessOf(),
    textContainerMargin: options.textContainerMargin ?? thicknessOf(),
    ...(options.isPath && { path }),
    ...(line && { line }),
  }
}
