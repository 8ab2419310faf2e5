import { insertElements } from '../../../editing/slide/insertElements'
import { chineseDictationCardCreator, dictationCardCreator } from '../records/dictationCardCreator'
import type { PickedDictation } from './openDictationPage'

/** Each card is a step of its own. */
export async function insertDictationCards(dictations: PickedDictation[]) {
  for (const { isEnglish, unitTitles, content } of dictations) {
    const createCard = isEnglish ? dictationCardCreator : chineseDictationCardCreator
    insertElements(await createCard({ ...content, title: unitTitles }))
  }
}
