import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { nested, text } from '../../save-info/FieldsParser'
import { UriParser } from '../../save-info/links/UriParser'
import { elementParser } from '../elementParser'
import { physicalGraphCreator } from './physicalGraphCreator'
import { PhysicalGraphModel } from './PhysicalGraphModel'
import { PhysicalGraphPureRenderer, PhysicalGraphRenderer } from './PhysicalGraphRenderer'

const PhysicalGraphSaveInfoParser = elementParser('PhysicalGraph', {
  displayUrl: text,
  editUrl: text,
  imageUri: nested(UriParser),
  thumbnail: nested(UriParser),
})

export const PhysicalGraphComponent: ComponentDescriptor = {
  type: 'PhysicalGraph',
  model: PhysicalGraphModel,
  renderer: PhysicalGraphRenderer,
  pureRenderer: PhysicalGraphPureRenderer,
  creator: physicalGraphCreator,
  saveInfoParser: [PhysicalGraphSaveInfoParser],
  locale: {
    namespace: 'PhysicalGraph',
    lang: {
      en: { physicalGraph: 'physicalGraph' },
      'zh-CN': { physicalGraph: '物理线图' },
      'zh-TW': { physicalGraph: '物理線圖' },
      'ja-JP': { physicalGraph: '物理線図' },
    },
  },
}
