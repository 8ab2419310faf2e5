import type { ComponentDescriptor } from '../../../kernel/ids/ComponentDescriptor'
import { englishWordCardLocale } from '../wordCardLocale'
import { EnglishWordCardSaveInfoParser } from '../wordCardParsers'
import { WordDataOperator } from '../WordDataOperator'
import { englishWordCardCreator } from './englishWordCardCreator'
import { EnglishWordCardModel } from './EnglishWordCardModel'
import { EnglishWordCardRenderer } from './EnglishWordCardRenderer'
import { englishWordCardStageTool } from './englishWordCardStageTool'

/** A word with its meaning, phrases, example sentences and synonyms. */
export const EnglishWordCardComponent: ComponentDescriptor = {
  type: 'EnglishWordCard',
  model: EnglishWordCardModel,
  renderer: EnglishWordCardRenderer,
  pureRenderer: EnglishWordCardRenderer,
  creator: englishWordCardCreator,
  locale: englishWordCardLocale,
  stageTool: englishWordCardStageTool,
  saveInfoParser: EnglishWordCardSaveInfoParser,
  dataOperator: WordDataOperator,
}
