/*
 * Registers the English and the Chinese dictation card as two component types on one shared base.
 * Both use the same model, renderers and locale. They differ in type, in the creator that makes a
 * new card and in the parser for its saved data.
 */
import type { ComponentDescriptor, Locale } from '../../kernel/ids/ComponentDescriptor'
import { DictationCardPureRenderer, DictationCardRenderer } from './card/DictationCardRenderer'
import { DictationCardModel } from './DictationCardModel'
import { chineseDictationCardCreator, dictationCardCreator } from './records/dictationCardCreator'
import { ChineseDictationCardSaveInfoParser, DictationCardSaveInfoParser } from './records/dictationParsers'

const dictationLocale: Locale = {
  namespace: 'dictation',
  lang: {
    en: { open_dictation: 'Open the dictation', title: 'Dictation' },
    'zh-CN': { open_dictation: '打开听写', title: '听写' },
    'zh-TW': { open_dictation: '打開听写', title: '听写' },
    'ja-JP': { open_dictation: 'オープンデスク', title: '口述' },
  },
}

const common = {
  model: DictationCardModel,
  renderer: DictationCardRenderer,
  pureRenderer: DictationCardPureRenderer,
  locale: dictationLocale,
}

/** English words. */
export const DictationCardComponent: ComponentDescriptor = {
  ...common,
  type: 'DictationCard',
  creator: dictationCardCreator,
  saveInfoParser: DictationCardSaveInfoParser,
}

/**
 * DictationCardModel.isChinese compares a card's type with this same string, so the two must
 * change together.
 */
export const ChineseDictationCardComponent: ComponentDescriptor = {
  ...common,
  type: 'ChineseDictationCard',
  creator: chineseDictationCardCreator,
  saveInfoParser: ChineseDictationCardSaveInfoParser,
}
