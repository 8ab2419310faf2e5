import { recordStep } from '../../editing/history/recordStep'
import type { ModelInit } from '../../model/BaseModel'
import { CtrlElement } from '../../model/CtrlElement'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import { WebElementData, withLayoutSize } from '../web-card/WebElementData'

const { saveInfo } = EFieldType

/** In the middle of a slide of the usual size. */
export const newCardPlace = { x: 534.5, y: 225.61, width: 211, height: 268.78 }

/** What the web page tells of a drawing board. */
export interface DrawingBoard {
  thumbUrl?: string
  displayUrl?: string
  editUrl?: string
  title?: string
}

class TeachingDrawingBoardCardState {
  /** The page that shows the board while playing. */
  @fieldType(saveInfo) static displayUrl: string | undefined
  @fieldType(saveInfo) static title: string
  @fieldType(saveInfo) static editUrl: string | undefined
  @fieldType(saveInfo) static thumbUri: string | undefined
}

class TeachingDrawingBoardCardData extends WebElementData<FieldsOf<typeof TeachingDrawingBoardCardState>> {
  static StateField: object = TeachingDrawingBoardCardState
}

class TeachingDrawingBoardCardController extends CtrlElement<TeachingDrawingBoardCardData> {
  /** Shows another board in the same place. */
  replaceData({ thumbUrl, displayUrl, editUrl, title }: DrawingBoard) {
    recordStep(() => void this.data.merge({ thumbUri: thumbUrl, displayUrl, editUrl, title }))
  }
}

export class TeachingDrawingBoardCardModel extends ElementModel<
  TeachingDrawingBoardCardData,
  TeachingDrawingBoardCardController
> {
  constructor({ id, initData }: ModelInit) {
    super({
      id,
      initData: withLayoutSize(initData, newCardPlace.width),
      dataConstructor: TeachingDrawingBoardCardData,
    })
    this.ctrlElement = new TeachingDrawingBoardCardController({ slideId: initData.slideId, data: this.data })
  }
}
