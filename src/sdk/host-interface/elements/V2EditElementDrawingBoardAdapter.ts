import { defaults } from 'lodash-es'
import { teachingDrawingBoardCardCreator } from '../../elements/teaching-drawing-board/teachingDrawingBoardCardCreator'
import { drawingBoardPage } from '../../elements/teaching-drawing-board/teachingDrawingBoardCardStageTool'
import { openCardTool } from '../../elements/web-card/openCardTool'
import type { Rect } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { injectable, orvuDepsContainer, type ServiceId } from '../../kernel/di/container'
import { II18ner } from '../../kernel/ids/II18ner'
import { toolPageUrl } from '../../ui/tool-window/toolPageUrl'
import { addElement } from './addElement'

export const IEditElementDrawingBoard: ServiceId<V2EditElementDrawingBoardAdapter> = Symbol('IEditElementDrawingBoard')

const path = '/embedpc3/cola?preview=1'
const usualPlace: Rect = { x: 0, y: 0, width: 211, height: 268.78 }

/** The page may give a place and a size of its own. */
const cardFields = ({ thumbUrl, ...board }: SaveRecord, place?: Partial<Rect>) => ({
  ...defaults({}, place, usualPlace),
  thumbUri: thumbUrl,
  ...board,
})

/** Boards for drawing in mathematics, which the user makes on a page of the web. */
@injectable()
export class V2EditElementDrawingBoardAdapter {
  open(place?: Partial<Rect>) {
    openCardTool({
      ...drawingBoardPage,
      title: orvuDepsContainer.get(II18ner).formatMessage('teachingDrawingBoardCard:teaching_drawing_board'),
      wrapperId: 'orvu_drawing_board_id',
      path,
      createCard: (board) => teachingDrawingBoardCardCreator(cardFields(board, place)),
    })
  }

  add(board: SaveRecord, place?: Partial<Rect>) {
    return addElement('TeachingDrawingBoardCard', cardFields(board, place))
  }

  getVelloraxUrl() {
    return { velloraxUrl: toolPageUrl(path) }
  }
}
