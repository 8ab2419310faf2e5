import type { PictureEditableProperty } from '../../elements/picture/PictureController'
import { lineFrames } from '../../elements/picture/pictureRecords'
import { host } from '../host'
import { replacePicture } from '../replacePicture'
import { actions, color, list, onlyOne, number, percent, when, type Control, type Properties } from './formatControls'
import type { FormatPanel } from './FormatPanel'

/** Hosts give a picture's frame as a whole. */
const ofFrame =
  (control: Control): Control =>
  (formats) => {
    const { values, change } = formats
    const frame = (values as PictureEditableProperty).style?.pictureRahmenStyle
    const { rahmenStyle = 'EmptyFrame', lineRahmenThickness = 3, lineRahmenBrush } = frame ?? {}
    const shown = { rahmenStyle, lineRahmenThickness, color: lineRahmenBrush?.color ?? '#000000' }
    return control({
      ...formats,
      values: shown,
      change(properties) {
        const { color: lineColor, ...line } = { ...shown, ...properties }
        change({ style: { pictureRahmenStyle: { ...frame, ...line, lineRahmenBrush: { color: lineColor } } } })
      },
    })
  }

const isLineFrame = ({ rahmenStyle }: Properties) => lineFrames[rahmenStyle as string] !== undefined

export const picturePanel: FormatPanel = {
  key: 'PicturePropertyPanel',
  name: '图片',
  isFor: ({ type }) => type === 'Picture',
  controls: {
    图片: onlyOne(
      actions([
        { name: '裁剪', run: () => host().editor.element.Picture.crop() },
        { name: '抠图', run: () => host().editor.element.Picture.mattingPicture() },
        { name: '替换', run: ([id]) => void replacePicture(id) },
      ]),
    ),
    边框: ofFrame(
      list('rahmenStyle', [
        { value: 'EmptyFrame', label: '无' },
        { value: 'NormalFrame', label: '实线' },
        { value: 'DotDashFrame', label: '虚线' },
        { value: 'LongDashFrame', label: '点划线' },
        { value: 'RectFrame', label: '白色相框' },
        { value: 'RoundRectFrame', label: '圆角相框' },
        { value: 'EllipseFrame', label: '椭圆相框' },
      ]),
    ),
    线条颜色: ofFrame(when(isLineFrame, color('color'))),
    线条粗细: ofFrame(when(isLineFrame, number('lineRahmenThickness', { min: 1, max: 40 }))),
    不透明度: number('alpha', percent),
  },
}
