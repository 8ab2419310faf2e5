import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { RichText } from '../../text-layer/RichText'
import { TextHyperlinkIntegration } from '../../text-layer/TextHyperlinkIntegration'
import { TextController } from './TextController'
import type { TextMask } from './textRecords'

const { saveInfo, session } = EFieldType

class TextState {
  @fieldType(saveInfo) static richText: RichText | undefined
  /** Kept for other programs, and not drawn: as the next two. */
  @fieldType(saveInfo) static fill: SaveRecord | undefined
  @fieldType(saveInfo) static borderBrush: SaveRecord | undefined
  @fieldType(saveInfo) static borderType: string | undefined
  /** The width that the lines are made for while playing. A text of another width is drawn larger or smaller. */
  @fieldType(session) static originWidth: number | undefined
  /** Without segments, `hasMask` hides the whole text. */
  @fieldType(saveInfo) static textMask: TextMask | undefined
}

class TextAttributes {
  /** Whether the text is edited as soon as it is shown. */
  @fieldType(session) static isDefaultEditing: boolean | undefined
}

type TextFields = FieldsOf<typeof TextState> & FieldsOf<typeof TextAttributes>

export class TextData extends ElementData<TextFields> {
  static StateField: object = TextState
  static AttributeField: object = TextAttributes
}

export class TextModel extends ElementModel<TextData, TextController> {
  constructor({ initData, id }: ModelInit) {
    super({ id, initData: { ...initData, originWidth: initData.width }, dataConstructor: TextData })
    this.ctrlElement = new TextController({ slideId: initData.slideId, data: this.data })
    this.integrationMap = { hyperlink: new TextHyperlinkIntegration(this) }
  }
}
