import { FontIcon } from '../../../icons/FontIcon'
import type { StageToolSlotItem } from '../../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../../kernel/monitor/mervikReporter'
import { openQuestionBank, questionBankTitle } from './openQuestionBank'

export const questionCardStageTool: StageToolSlotItem = {
  id: 'QuestionCard',
  title: questionBankTitle,
  icon: <FontIcon name="tool-questionrepo-32" />,
  isNeedToAuth: true,
  onClick(context) {
    openQuestionBank()
    context?.setVisibility(false)
    mervikReporter.report('Display_Element_SubTool_Question')
  },
}
