import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { pinyinCardCreator } from './pinyinCardCreator'
import { pinyinCardLocale } from './pinyinCardLocale'
import { PinyinCardModel } from './PinyinCardModel'
import { pinyinCardParsers } from './pinyinCardParsers'
import { pinyinCardStageTool } from './pinyinCardStageTool'
import { PinyinCardRenderer } from './view/PinyinCardRenderer'

/** Syllables on writing lines, with their tones and how they sound. */
export const PinyinCardComponent: ComponentDescriptor = {
  type: 'PinyinCard',
  model: PinyinCardModel,
  renderer: PinyinCardRenderer,
  pureRenderer: PinyinCardRenderer,
  creator: pinyinCardCreator,
  locale: pinyinCardLocale,
  stageTool: pinyinCardStageTool,
  saveInfoParser: pinyinCardParsers,
}
