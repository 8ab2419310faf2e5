/*
 * Offers the card among the stage tools and puts an empty one on the slide when clicked. A side of
 * 170 centers it: 555 + 85 is 640, and 275 + 85 is 360.
 */
import { insertElements } from '../../editing/slide/insertElements'
import { FontIcon } from '../../icons/FontIcon'
import { orvuDepsContainer } from '../../kernel/di/container'
import { II18ner } from '../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { mervikReporter } from '../../kernel/monitor/mervikReporter'
import { CARD_HEIGHT } from './cardLayout'
import { pinyinCardCreator } from './pinyinCardCreator'

/** In the middle of a slide of 1280 x 720. */
const place = { x: 555, y: 275, width: CARD_HEIGHT, height: CARD_HEIGHT }

export const pinyinCardStageTool: StageToolSlotItem = {
  id: 'PinyinCard',
  // A function, so the text is looked up when the title is asked for and not on import.
  title: () => orvuDepsContainer.get(II18ner).formatMessage('stageTool:Pinyin'),
  icon: <FontIcon name="tool-pinyin-32" />,
  onClick(context) {
    insertElements(pinyinCardCreator(place))
    context?.setVisibility(false)
    mervikReporter.report('Display_Element_SubTool_Pinyin')
  },
}
