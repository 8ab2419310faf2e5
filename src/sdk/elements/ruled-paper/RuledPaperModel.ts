import type { ModelInit } from '../../model/BaseModel'
import type { ColorBrush } from '../../model/brushes'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { RichText } from '../../text-layer/RichText'
import { RuledPaperController } from './RuledPaperController'
import { completeRuledPaper } from './ruledPaperCreator'

const { saveInfo, session } = EFieldType

class RuledPaperState {
  /** Each paragraph stands on four rules of its own. */
  @fieldType(saveInfo) static richText: RichText
  @fieldType(saveInfo) static lineColor: ColorBrush
  @fieldType(saveInfo) static background: ColorBrush
  /** Of the sheet, not of the rules and the text. */
  @fieldType(saveInfo) static opacity = 1
  @fieldType(session) static ctrlRatioLocked = true
}

class RuledPaperAttributes {
  /** The plain text as it was read; it is stored anew from the text itself. */
  @fieldType(saveInfo) static words: string | undefined
  @fieldType(session) static ctrlEdgeResize = false
}

export class RuledPaperData extends ElementData<
  FieldsOf<typeof RuledPaperState> & FieldsOf<typeof RuledPaperAttributes>
> {
  static StateField: object = RuledPaperState
  static AttributeField: object = RuledPaperAttributes
}

export class RuledPaperModel extends ElementModel<RuledPaperData, RuledPaperController> {
  constructor({ initData, id }: ModelInit) {
    super({ id, initData: completeRuledPaper(initData), dataConstructor: RuledPaperData })
    this.ctrlElement = new RuledPaperController({ slideId: initData.slideId, data: this.data })
  }
}
