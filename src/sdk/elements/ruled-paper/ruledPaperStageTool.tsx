import { orvuDepsContainer } from '../../kernel/di/container'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { II18ner } from '../../kernel/ids/II18ner'
import { ISlideService } from '../../kernel/ids/ISlideService'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { FontIcon } from '../../play/stage-tool/FontIcon'
import { ruledPaperPlace } from './ruledPaperConstants'
import { ruledPaperCreator } from './ruledPaperCreator'

export const ruledPaperStageTool: StageToolSlotItem = {
  id: 'RuledPaper',
  title: () => orvuDepsContainer.get(II18ner).formatMessage('stageTool:RuledPaper'),
  icon: <FontIcon name="tool-4line-32" />,
  onClick(context) {
    const slideService = orvuDepsContainer.get(ISlideService)
    const paper = ruledPaperCreator(ruledPaperPlace(slideService.getSize()))
    orvuDepsContainer.get(IHistoryService).doWithRecordAction(() => slideService.addElements([paper]))
    context?.setVisibility(false)
  },
}
