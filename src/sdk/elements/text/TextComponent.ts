import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { textCreator } from './textCreator'
import { TextDataOperator } from './TextDataOperator'
import { TextExtApi } from './TextExtApi'
import { TextModel } from './TextModel'
import { MaskSegmentSaveInfoParser, TextMaskSaveInfoParser, TextSaveInfoParser } from './textParsers'
import { TextPropertyPanel } from './TextPropertyPanel'
import { TextRenderer } from './view/TextRenderer'

export const TextComponent: ComponentDescriptor = {
  type: 'Text',
  model: TextModel,
  renderer: TextRenderer,
  pureRenderer: TextRenderer,
  creator: textCreator,
  saveInfoParser: [TextSaveInfoParser, MaskSegmentSaveInfoParser, TextMaskSaveInfoParser],
  dataOperator: TextDataOperator,
  propertyPanel: TextPropertyPanel,
  extApiCreator: TextExtApi,
}
