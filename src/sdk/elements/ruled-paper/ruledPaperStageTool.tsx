/*
 * Offers ruled paper as a tool of the stage: a click inserts a new paper in the middle of the
 * slide and then closes the tool's context, if there is one.
 */
import { insertElements } from '../../editing/slide/insertElements'
import { FontIcon } from '../../icons/FontIcon'
import { orvuDepsContainer } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { II18ner } from '../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { ruledPaperPlace } from './ruledPaperConstants'
import { ruledPaperCreator } from './ruledPaperCreator'

export const ruledPaperStageTool: StageToolSlotItem = {
  id: 'RuledPaper',
  // Looked up when the title is asked for, not when the module loads.
  title: () => orvuDepsContainer.get(II18ner).formatMessage('stageTool:RuledPaper'),
  icon: <FontIcon name="tool-4line-32" />,
  onClick(context) {
    insertElements(ruledPaperCreator(ruledPaperPlace(serviceAccessor.slideService.getSize())))
    context?.setVisibility(false)
  },
}
