import { ELineType } from '../../save-info/values/enums'
import { choices } from './formatControls'
import { LinePicture } from './LinePicture'

const lineNames: [ELineType, string][] = [
  [ELineType.Normal, '实线'],
  [ELineType.Dash, '短虚线'],
  [ELineType.DotDash, '虚线'],
  [ELineType.LongDash, '点划线'],
  [ELineType.StartArrow, '起点箭头'],
  [ELineType.EndArrow, '终点箭头'],
  [ELineType.DoubleArrow, '双向箭头'],
  [ELineType.StartDotArrow, '起点虚线箭头'],
  [ELineType.EndDotArrow, '终点虚线箭头'],
  [ELineType.DoubleDotArrow, '双向虚线箭头'],
]
const lineTypes = lineNames.map(([lineType, name]) => ({
  name,
  picture: <LinePicture lineType={lineType} />,
  format: { lineType },
}))
export const outlineTypes = choices(lineTypes.slice(0, 4))
export const arrowedLineTypes = choices(lineTypes)
