/*
 * Inserts a new card in the middle of the slide when the tool is clicked, at x (1280 - 180) / 2 =
 * 550, then hides the tool's panel if a context was passed, and reports the use.
 */
import { insertElements } from '../../editing/slide/insertElements'
import { FontIcon } from '../../icons/FontIcon'
import { orvuDepsContainer } from '../../kernel/di/container'
import { II18ner } from '../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../kernel/monitor/mervikReporter'
import { CELL_HEIGHT, CELL_WIDTH } from './cardSize'
import { hanziCardCreator } from './records/hanziCardCreator'

/** In the middle of a slide of 1280 x 720. */
const place = { x: 550, y: 229.5, width: CELL_WIDTH, height: CELL_HEIGHT }

export const hanziCardStageTool: StageToolSlotItem = {
  id: 'HanziCard',
  // Resolved at each call, so II18ner isn't needed while this module loads.
  title: () => orvuDepsContainer.get(II18ner).formatMessage('stageTool:Hanzi'),
  icon: <FontIcon name="tool-hanzi-32" />,
  onClick(context) {
    insertElements(hanziCardCreator(place))
    context?.setVisibility(false)
    mervikReporter.report('Display_Element_SubTool_Hanzi')
  },
}
