import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ModelInit } from '../../model/BaseModel'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import { WebElementData } from '../web-card/WebElementData'
import { QuestionCardController } from './QuestionCardController'
import type { PictureLink } from './questionCardLayout'

const { saveInfo, session } = EFieldType

/** The question and its answer are pictures. */
class QuestionCardState {
  @fieldType(saveInfo) static questionSource: PictureLink
  @fieldType(saveInfo) static optionSource: PictureLink | undefined
  @fieldType(saveInfo) static answerSource: PictureLink | undefined
  @fieldType(saveInfo) static analysisSource: PictureLink | undefined
  @fieldType(saveInfo) static questionTypeName: string | undefined
  /** The answer is hidden. */
  @fieldType(saveInfo) static isCollapsed: boolean
  /** As it was made; the card is drawn at the scale that its width gives. */
  @fieldType(saveInfo) static scaleRatio: number | undefined
  /** How large the question is in its pictures. */
  @fieldType(saveInfo) static imageScale: number | undefined
  /** The pictures are measured, so the card has its height. */
  @fieldType(session) static isReadyExpand = false
}

class QuestionCardAttributes {
  @fieldType(saveInfo) static saveInfoMetadata: SaveRecord | undefined
  @fieldType(saveInfo) static tag: string | undefined
}

export class QuestionCardData extends WebElementData<FieldsOf<typeof QuestionCardState>> {
  static StateField: object = QuestionCardState
  static AttributeField: object = QuestionCardAttributes
}

export class QuestionCardModel extends ElementModel<QuestionCardData, QuestionCardController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: QuestionCardData })
    this.ctrlElement = new QuestionCardController({ slideId: init.initData.slideId, data: this.data })
    void this.ctrlElement.init()
  }
}
