import { colorBrushCreator, type ColorBrush } from '../../model/brushes'
import { color, number, percent, type Control } from './formatControls'
import type { FormatPanel } from './FormatPanel'

/** The paper keeps these colours as brushes. */
const brush =
  (key: 'lineColor' | 'background'): Control =>
  ({ values, change }) =>
    color(key)({
      values: { [key]: (values[key] as ColorBrush | undefined)?.color },
      change: (chosen) => change({ [key]: colorBrushCreator(chosen[key] as string) }),
    })

export const ruledPaperPanel: FormatPanel = {
  key: 'RuledPaperPropertyPanel',
  name: '四线三格',
  isFor: ({ type }) => type === 'RuledPaper',
  controls: {
    字母颜色: color('foreground'),
    线条颜色: brush('lineColor'),
    底色: brush('background'),
    不透明度: number('opacity', percent),
  },
}
