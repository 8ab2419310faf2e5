import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { hanziCardLocale } from './hanziCardLocale'
import { HanziCardModel } from './HanziCardModel'
import { hanziCardStageTool } from './hanziCardStageTool'
import { hanziCardCreator } from './records/hanziCardCreator'
import { hanziCardParsers } from './records/hanziCardParsers'
import { HanziCardPureRenderer } from './view/HanziCardPureRenderer'
import { HanziCardRenderer } from './view/HanziCardRenderer'

/** Chinese characters with their readings, and how they are written. */
export const HanziCardComponent: ComponentDescriptor = {
  type: 'HanziCard',
  model: HanziCardModel,
  renderer: HanziCardRenderer,
  pureRenderer: HanziCardPureRenderer,
  creator: hanziCardCreator,
  locale: hanziCardLocale,
  stageTool: hanziCardStageTool,
  saveInfoParser: hanziCardParsers,
}
