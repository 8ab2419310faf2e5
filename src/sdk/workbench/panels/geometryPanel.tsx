import { Button } from 'antd'
import { host } from '../host'
import { color, number, type Control } from './formatControls'
import type { FormatPanel } from './FormatPanel'
import { outlineTypes } from './lineTypes'

/** Figures take the colour where they are clicked. */
const fillTool: Control = () =>
  color('fill')({ values: {}, change: ({ fill }) => host().editor.element.Geometry.startFilling(fill as string) })

export const geometryPanel: FormatPanel = {
  key: 'GeometryPropertyPanel',
  name: '图形',
  isFor: ({ type }) => type === 'GeometryElement',
  controls: {
    线条颜色: color('strokeColor'),
    线条粗细: number('strokeThickness', { min: 1, max: 40 }),
    线型: outlineTypes,
    点击填充: fillTool,
    顶点标注: () => <Button onClick={() => host().editor.element.Geometry.startMark()}>编辑标注</Button>,
  },
}
