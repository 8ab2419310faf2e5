import { Button } from 'antd'
import { GeometrySegmentType } from '../../elements/geometry/records/geometryRecords'
import { host } from '../host'
import { color, list, number, when, type Control } from './formatControls'
import type { FormatPanel } from './FormatPanel'
import { outlineTypes } from './lineTypes'

/** Figures take the colour where they are clicked. */
const fillTool: Control = () =>
  color('fill')({ values: {}, change: ({ fill }) => host().editor.element.Geometry.startFilling(fill as string) })

const segmentTypes = [
  { value: GeometrySegmentType.Segment, label: '线段' },
  { value: GeometrySegmentType.Ray, label: '射线' },
  { value: GeometrySegmentType.Line, label: '直线' },
]

const has = (key: string, control: Control) => when((values) => values[key] !== undefined, control)

const degrees = { min: 1, max: 359, suffix: '°' }

/** The next angle makes up for what this one takes, as their sum can't change. */
function withAngle(angles: number[], index: number, angle: number): number[] {
  const next = (index + 1) % angles.length
  return angles.with(index, angle).with(next, angles[next] + angles[index] - angle)
}

/** Of a polygon, in the order of its vertices. */
const polygonAngles: Control = ({ values, change }) => {
  const angles = values.angles as number[]
  return (
    <div className="workbench-numbers">
      {angles.map((angle, index) => (
        <span key={index}>
          {number(
            'angle',
            degrees,
          )({
            values: { angle },
            change: (changed) => change({ angles: withAngle(angles, index, changed.angle as number) }),
          })}
        </span>
      ))}
    </div>
  )
}

export const geometryPanel: FormatPanel = {
  key: 'GeometryPropertyPanel',
  name: '图形',
  isFor: ({ type }) => type === 'GeometryElement',
  controls: {
    线条颜色: color('strokeColor'),
    线条粗细: number('strokeThickness', { min: 1, max: 40 }),
    线型: outlineTypes,
    线的种类: has('segmentType', list('segmentType', segmentTypes)),
    长度: has('length', number('length', { min: 1, max: 5000 })),
    半径: has('radius', number('radius', { min: 1, max: 2000 })),
    圆心角: has('angle', number('angle', { min: 1, max: 360, suffix: '°' })),
    角度: has('angles', polygonAngles),
    点击填充: fillTool,
    顶点标注: () => <Button onClick={() => host().editor.element.Geometry.startMark()}>编辑标注</Button>,
  },
}
