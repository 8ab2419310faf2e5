/*
 * Offers the word card as a tool on the stage toolbar. A click opens the dictionary dialog, hides
 * the surrounding menu and reports the use. When a word is chosen there, the dialog calls back,
 * and a card record is created and inserted.
 */
import { insertElements } from '../../../editing/slide/insertElements'
import { FontIcon } from '../../../icons/FontIcon'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { II18ner } from '../../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../../kernel/monitor/mervikReporter'
import { openEnglishDictionaryDialog } from '../dictionary/openEnglishDictionaryDialog'
import type { WordCardPayload } from '../wordContent'
import { englishWordCardCreator } from './englishWordCardCreator'

async function insertWordCard(word: WordCardPayload) {
  const card = await englishWordCardCreator(word)
  insertElements(card)
}

export const englishWordCardStageTool: StageToolSlotItem = {
  id: 'WordCard',
  // A function, so the text is looked up when the title is asked for and not while the module
  // loads.
  title: () => orvuDepsContainer.get(II18ner).formatMessage('stageTool:WordCard'),
  icon: <FontIcon name="icon_word-card" />,
  onClick(context) {
    openEnglishDictionaryDialog({ closeAfterAdd: true, onInsertWordCard: insertWordCard })
    context?.setVisibility(false)
    mervikReporter.report('Display_Element_SubTool_ECdict')
  },
}
