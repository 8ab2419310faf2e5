/*
 * Lets a host put English word cards on the slide: the words come from the dictionary dialog or
 * straight from the caller, and both ways end in the same `addElement` call.
 */
import { openEnglishDictionaryDialog } from '../../elements/word-card/dictionary/openEnglishDictionaryDialog'
import type { WordCardPayload } from '../../elements/word-card/wordContent'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { addElement, createElement } from './addElement'

export const IEditEnglishWordCard: ServiceId<V2EditEnglishWordCardAdapter> = Symbol('IEditEnglishWordCard')

@injectable()
export class V2EditEnglishWordCardAdapter {
  /** The dictionary stays open, so that the user can insert several cards. */
  open() {
    openEnglishDictionaryDialog({ onInsertWordCard: (word) => this.addWordCard(word) })
  }

  addWordCard(word: WordCardPayload) {
    return addElement('EnglishWordCard', word)
  }

  /**
   * Only makes the record: nothing reaches the slide and no undo step is recorded.
   */
  getWordCardModelData(word: WordCardPayload) {
    return createElement('EnglishWordCard', word)
  }
}
