import { recordStep } from '../../../editing/history/recordStep'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { II18ner } from '../../../kernel/ids/II18ner'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import type { StageToolSlotItem } from '../../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../../kernel/monitor/mervikReporter'
import { FontIcon } from '../../../play/stage-tool/FontIcon'
import { chineseDictationCardCreator, dictationCardCreator } from '../records/dictationCardCreator'
import { openDictationPage, type PickedDictation } from './openDictationPage'

/** Each card is a step of its own. */
async function insertCards(dictations: PickedDictation[]) {
  for (const { isEnglish, unitTitles, content } of dictations) {
    const createCard = isEnglish ? dictationCardCreator : chineseDictationCardCreator
    const card = await createCard({ ...content, title: unitTitles })
    recordStep(() => void orvuDepsContainer.get(ISlideService).addElements([card]))
  }
}

export const dictationStageTool: StageToolSlotItem = {
  id: 'Dictation',
  title: () => orvuDepsContainer.get(II18ner).formatMessage('stageTool:Dictation'),
  icon: <FontIcon name="icon-tool-dictation-16" />,
  isNeedToAuth: true,
  onClick(context) {
    openDictationPage({ onPick: insertCards })
    context?.setVisibility(false)
    mervikReporter.report('Display_Element_SubTool_Dictation_Click')
  },
}
