import { recordStep } from '../../../editing/history/recordStep'
import { os } from '../../../kernel/utils/os'
import { openEnglishDictionaryDialog } from '../dictionary/openEnglishDictionaryDialog'
import type { WordCardControllerBase } from '../WordCardControllerBase'
import { EnglishWordContentType, type WordCardPayload } from '../wordContent'

const { SEMANTIC, SENTENCE, SYNONYM } = EnglishWordContentType

/**
 * Adds to what is shown: an empty sentence, or a word out of the dictionary, as a synonym or as the English word of a
 * Chinese element. The new text is edited at once.
 */
export function addContent(controller: WordCardControllerBase, titleForWord: string) {
  const pickWord = (title: string, add: (word: WordCardPayload) => void) =>
    openEnglishDictionaryDialog({ title, isAddMode: true, onInsertWord: (word) => recordStep(() => add(word)) })

  const type = controller.getContentType()
  if (type === SENTENCE) recordStep(() => controller.addSentence())
  if (type === SYNONYM && !os.isMobile) pickWord('添加近义词', (word) => controller.addSynonym(word))
  if (type === SEMANTIC) pickWord(titleForWord, (word) => controller.setWord(word))
}
