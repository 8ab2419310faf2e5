import type { ComponentDescriptor, Locale } from '../../kernel/ids/ComponentDescriptor'
import { AdjustPointWidget } from './adjust-points/AdjustPointWidget'
import { ShapeExtApi } from './editing/ShapeExtApi'
import { ShapePropertyPanel } from './editing/ShapePropertyPanel'
import { ShapeModel } from './model/ShapeModel'
import { shapeCreator } from './records/shapeCreator'
import { LineSaveInfoParser, PenSettingSaveInfoParser, ShapeSaveInfoParser } from './records/ShapeSaveInfoParser'
import { ShapeRenderer } from './view/ShapeRenderer'

const shapeLocale: Locale = {
  namespace: 'shape',
  lang: {
    en: { edit_key_point: 'Edit Key Point' },
    'zh-CN': { edit_key_point: '编辑节点' },
    'zh-TW': { edit_key_point: '編輯節點' },
    'ja-JP': { edit_key_point: 'ノードの編集' },
  },
}

export const ShapeComponent: ComponentDescriptor = {
  type: 'Shape',
  model: ShapeModel,
  renderer: ShapeRenderer,
  pureRenderer: false,
  saveInfoParser: [ShapeSaveInfoParser, LineSaveInfoParser, PenSettingSaveInfoParser],
  creator: shapeCreator,
  locale: shapeLocale,
  customWidget: AdjustPointWidget,
  propertyPanel: ShapePropertyPanel,
  extApiCreator: ShapeExtApi,
}

/** What shapes turn out to be. Files only know "Shape". */
const kindOfShape = (type: string): ComponentDescriptor => ({
  type,
  model: ShapeModel,
  renderer: ShapeRenderer,
  pureRenderer: false,
})

export const FreeShapeComponent = kindOfShape('FreeShape')
export const LineComponent = kindOfShape('Line')
export const LineArrowEndComponent = kindOfShape('LineArrowEnd')
export const PPTXLineComponent = kindOfShape('PPTXLine')
export const PPTXShapeComponent = kindOfShape('PPTXShape')
