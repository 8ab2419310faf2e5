import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { englishWordCardLocale } from '../word-card/wordCardLocale'
import { WordDataOperator } from '../word-card/WordDataOperator'
import { vocabularyPageCreator } from './vocabularyPageCreator'
import { VocabularyPageModel } from './VocabularyPageModel'
import { VocabularyPageSaveInfoParser } from './vocabularyPageParsers'
import { VocabularyPageRenderer } from './VocabularyPageRenderer'

/** A slide about one word, opened from its card. */
export const VocabularyPageComponent: ComponentDescriptor = {
  type: 'VocabularyPage',
  model: VocabularyPageModel,
  renderer: VocabularyPageRenderer,
  pureRenderer: VocabularyPageRenderer,
  creator: vocabularyPageCreator,
  locale: englishWordCardLocale,
  saveInfoParser: VocabularyPageSaveInfoParser,
  dataOperator: WordDataOperator,
}
