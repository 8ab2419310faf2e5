/*
 * Builds the saved record of a new word page from its content, filling in a size, a background and
 * the pronunciation defaults.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { defaultResourcePattern, type EnglishWordContentType, type Pronunciation } from '../word-card/wordContent'
import type { PageContent } from '../word-card/content/pageTexts'

export interface NewVocabularyPage extends Partial<Pronunciation>, PageContent {
  word: string
  pronounce: string
  englishWordContentType: EnglishWordContentType
  resourcePattern?: SaveRecord
}

/** As large as the current slide. */
export async function vocabularyPageCreator(page: NewVocabularyPage): Promise<SaveRecord> {
  // Later entries win: `page` may override the size and the background, but not `_type`. The two
  // fallbacks follow `page` so that an undefined value in it doesn't remain.
  return {
    ...ElementSaveInfoCreator({}),
    ...serviceAccessor.slideService.getSize(),
    backgroundIndex: 0,
    ...page,
    pronounceFileName: page.pronounceFileName ?? '',
    resourcePattern: page.resourcePattern ?? defaultResourcePattern,
    _type: 'VocabularyPage',
  }
}
