import { FontIcon } from '../../icons/FontIcon'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { orvuDepsContainer } from '../../kernel/di/container'
import { II18ner } from '../../kernel/ids/II18ner'
import type { StageToolSlotItem } from '../../kernel/ids/IStageToolService'
import { openCardTool } from '../web-card/openCardTool'
import { teachingDrawingBoardCardCreator } from './teachingDrawingBoardCardCreator'
import { newCardPlace } from './TeachingDrawingBoardCardModel'

/** Boards are made and changed on the same kind of page. */
export const drawingBoardPage = {
  wrapperId: 'orvu_teaching_drawing_board_modal',
  iconUrl: 'orvu_images_third-tool_ic_iframe_math_board',
  messageName: 'InsertTeachingDrawingBoard',
} as const

const title = () => orvuDepsContainer.get(II18ner).formatMessage('teachingDrawingBoardCard:teaching_drawing_board')

/** The page may give a place and a size of its own. */
const createCard = ({ thumbUrl, ...board }: SaveRecord) =>
  teachingDrawingBoardCardCreator({ ...newCardPlace, thumbUri: thumbUrl, ...board })

export const teachingDrawingBoardCardStageTool: StageToolSlotItem = {
  id: 'TeachingDrawingBoardCard',
  title,
  icon: <FontIcon name="tool-mathboard-32" />,
  isNeedToAuth: true,
  onClick: (context) =>
    openCardTool(
      {
        ...drawingBoardPage,
        title: title(),
        path: '/embedpc3/cola?type=1',
        event: 'Display_Element_SubTool_SketchPad',
        createCard,
      },
      () => context?.setVisibility(false),
    ),
}
