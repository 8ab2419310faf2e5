import { lineMenuGeometryTypes } from '../../elements/shape/records/shapeTypes'
import { ELineType } from '../../save-info/values/enums'
import { color, number, percent, when, type Control, type Properties } from './formatControls'
import type { FormatPanel } from './FormatPanel'
import { arrowedLineTypes, outlineTypes } from './lineTypes'

const isLine = ({ geometryType }: Properties) => lineMenuGeometryTypes.includes(geometryType as string)
const hasInside = (shape: Properties) => !isLine(shape)

/** Outlines have no ends. They are solid until they get a type. */
const shapeLineType: Control = ({ values, change }) => {
  const lineType = values.lineType === ELineType.None ? ELineType.Normal : values.lineType
  return (isLine(values) ? arrowedLineTypes : outlineTypes)({ values: { lineType }, change })
}

export const shapePanel: FormatPanel = {
  key: 'ShapePropertyPanel',
  name: '形状',
  isFor: ({ type }) => type === 'Shape',
  controls: {
    填充颜色: when(hasInside, color('fill', { canBeClear: true })),
    线条颜色: color('stroke', { canBeClear: true }),
    线条粗细: number('strokeWidth', { min: 0, max: 100 }),
    线型: shapeLineType,
    不透明度: number('shapeOpacity', percent),
  },
}
