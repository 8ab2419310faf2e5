import { defaults } from 'lodash-es'
import { recordStep } from '../../editing/history/recordStep'
import { drawNewShape } from '../../elements/shape/drawing/drawNewShape'
import { lineEndsOf } from '../../elements/shape/geometry/lineGeometry'
import { shapePresetOrder as shapePresetTypeNames, shapePresetTable } from '../../elements/shape/presets/shapePresets'
import { shapeCreator } from '../../elements/shape/records/shapeCreator'
import { defaultShapeStyle } from '../../elements/shape/records/shapeTypes'
import { injectable, orvuDepsContainer, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { DrawLayerArrow, DrawLayerType, IDrawLayerService } from '../../kernel/ids/IDrawLayerService'
import { ELineType } from '../../save-info/values/enums'

export const IEditElementShape: ServiceId<V2EditElementShapeAdapter> = Symbol('IEditElementShape')

interface PresetShapeOptions {
  /** Number of the preset. */
  type: number
  fill?: string
  stroke?: string
  strokeWidth?: number
}

interface CustomShapeOptions {
  shapeType?: 'curve' | 'shape'
  /** The end of the line that has an arrow; "tailEnd" stands for both. */
  arrow?: string
  fillStyle?: string
  strokeStyle?: string
  lineWidth?: number
}

const arrows: Record<string, { drawn: DrawLayerArrow; lineType: ELineType }> = {
  head: { drawn: DrawLayerArrow.HEAD, lineType: ELineType.StartArrow },
  tail: { drawn: DrawLayerArrow.TAIL, lineType: ELineType.EndArrow },
  tailEnd: { drawn: DrawLayerArrow.TAIL_HEAD, lineType: ELineType.DoubleArrow },
}

/** Their parts lie apart, so that a filling would cover what is between them. */
const unfilledPreviews = ['SumUp', 'RectBracket']
const TRANSPARENT = 'rgba(255,255,255,0)'

/** Lets the user draw shapes. */
@injectable()
export class V2EditElementShapeAdapter {
  add({ type, ...options }: PresetShapeOptions) {
    const name = shapePresetTypeNames[type]
    const { width: defaultWidth, height: defaultHeight } = shapePresetTable[name].default()
    drawNewShape(name, defaults({}, options, defaultShapeStyle), {
      ...options,
      defaultWidth,
      defaultHeight,
      ...(unfilledPreviews.includes(name) && { fill: 'rgba(0, 0, 0, 0)' }),
    })
  }

  /** A curve, or an outline of straight and bent parts. */
  createCustomShape(options: CustomShapeOptions = { shapeType: 'shape' }) {
    const { shapeType, arrow, fillStyle, strokeStyle, lineWidth } = options
    const lineType = this.getLineType(arrow)
    orvuDepsContainer.get(IDrawLayerService).newCustomCurve({
      shapeType: shapeType === 'curve' ? DrawLayerType.CURVE : DrawLayerType.SHAPE,
      arrow: arrow === undefined ? undefined : this.getArrowEnum(arrow),
      fillColor: fillStyle,
      strokeColor: strokeStyle,
      strokeWidth: lineWidth,
      onDrawingFinish({ isClose, path, x, y, width, height }) {
        const geometryType = shapeType === 'shape' && isClose ? 'FreeShape' : 'FreeLine'
        const record = shapeCreator({
          x,
          y,
          width,
          height,
          path,
          isPath: true,
          stroke: strokeStyle || defaultShapeStyle.stroke,
          fill: isClose ? fillStyle || defaultShapeStyle.fill : TRANSPARENT,
          strokeWidth: lineWidth || defaultShapeStyle.strokeWidth,
          geometry: { _type: 'CustomGeometry', geometryType, path },
          lineType,
          line: lineEndsOf(lineType),
        })
        recordStep(() => void serviceAccessor.slideService.addElements([record]))
      },
    })
  }

  getLineType(arrow = ''): ELineType {
    return arrows[arrow]?.lineType ?? ELineType.None
  }

  getArrowEnum(arrow: string): DrawLayerArrow {
    return arrows[arrow]?.drawn ?? DrawLayerArrow.NONE
  }

  getArrowData(lineType: ELineType) {
    return lineEndsOf(lineType) ?? null
  }
}
