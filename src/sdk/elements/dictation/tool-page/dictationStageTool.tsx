import { FontIcon } from '../../../icons/FontIcon'
import { orvuDepsContainer } from '../../../kernel/di/container'
import { II18ner } from '../../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../../kernel/monitor/mervikReporter'
import { insertDictationCards } from './insertDictationCards'
import { openDictationPage } from './openDictationPage'

export const dictationStageTool: StageToolSlotItem = {
  id: 'Dictation',
  title: () => orvuDepsContainer.get(II18ner).formatMessage('stageTool:Dictation'),
  icon: <FontIcon name="icon-tool-dictation-16" />,
  isNeedToAuth: true,
  onClick(context) {
    openDictationPage({ onPick: insertDictationCards })
    context?.setVisibility(false)
    mervikReporter.report('Display_Element_SubTool_Dictation_Click')
  },
}
