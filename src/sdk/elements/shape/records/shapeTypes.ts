import { ELineType } from '../../../save-info/values/enums'
import type { LineRecord } from './ShapeRecord'

/** Outlines that may get arrow heads as well as dashes. */
export const lineMenuGeometryTypes: readonly string[] = [
  'LineArrowStartEnd',
  'LineArrowEnd',
  'Line',
  'DottedLine',
  'FreeLine',
]

/** Straight lines that were drawn here, not imported. */
export function isStraightLine(geometryType?: string): boolean {
  return ['Line', 'LineArrowEnd', 'LineArrowStartEnd'].includes(geometryType ?? '')
}

export const defaultShapeStyle = {
  fill: 'rgba(54,125,218,1)',
  stroke: 'rgba(54,125,218,1)',
  strokeWidth: 3,
}

/** Room left and right of the text, in slide units. */
export const INLINE_TEXT_PADDING = 10
/** A shape is drawn at least this wide and high. */
export const MIN_SHAPE_SIZE = 1

/** `value` stands for the line type where menus speak in numbers. */
export const lineTypeMenu = [
  { icon: 'lines_normal', value: 1, lineType: ELineType.Normal },
  { icon: 'lines_dash', value: 2, lineType: ELineType.Dash },
  { icon: 'lines_dotDash', value: 3, lineType: ELineType.DotDash },
  { icon: 'lines_longDash', value: 4, lineType: ELineType.LongDash },
  { icon: 'lines_startArrow', value: 5, lineType: ELineType.StartArrow },
  { icon: 'lines_endArrow', value: 6, lineType: ELineType.EndArrow },
  { icon: 'lines_doubleArrow', value: 7, lineType: ELineType.DoubleArrow },
  { icon: 'lines_startDotArrow', value: 8, lineType: ELineType.StartDotArrow },
  { icon: 'lines_endDotArrow', value: 9, lineType: ELineType.EndDotArrow },
  { icon: 'lines_doubleDotArrow', value: 10, lineType: ELineType.DoubleDotArrow },
]

function lineTypeByIndex(index: number): ELineType | undefined {
  return Object.values(ELineType)[index]
}

export const lineTypeOf = (type: ELineType | number) => (typeof type === 'number' ? lineTypeByIndex(type) : type)

/** What decides over a shape's fields, controller and drawing. Files only know "Shape". */
export type ShapeElementType = 'FreeShape' | 'Line' | 'LineArrowEnd' | 'PPTXShape' | 'PPTXLine'

export function getShapeElementType(geometryType = '', line?: LineRecord): ShapeElementType {
  if (geometryType === 'Line') return line?.headEnd || line?.tailEnd ? 'LineArrowEnd' : 'Line'
  if (isStraightLine(geometryType)) return 'LineArrowEnd'
  if (geometryType === 'Custom_PPTX_Line' || geometryType.includes('Custom_PPTX_StraightConnector')) return 'PPTXLine'
  return geometryType.includes('Custom_PPTX_') ? 'PPTXShape' : 'FreeShape'
}
