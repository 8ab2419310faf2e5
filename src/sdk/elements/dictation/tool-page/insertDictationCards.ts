import { recordStep } from '../../../editing/history/recordStep'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { chineseDictationCardCreator, dictationCardCreator } from '../records/dictationCardCreator'
import type { PickedDictation } from './openDictationPage'

/** Each card is a step of its own. */
export async function insertDictationCards(dictations: PickedDictation[]) {
  for (const { isEnglish, unitTitles, content } of dictations) {
    const createCard = isEnglish ? dictationCardCreator : chineseDictationCardCreator
    const card = await createCard({ ...content, title: unitTitles })
    recordStep(() => void serviceAccessor.slideService.addElements([card]))
  }
}
