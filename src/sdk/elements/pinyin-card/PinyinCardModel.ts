import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import { PinyinCardController } from './PinyinCardController'
import { preparePinyinInitData } from './pinyinCardCreator'
import type { LetterBrush } from './pinyinCardParsers'
import type { Pronounce } from '../pinyin/pinyinText'

const { saveInfo, session } = EFieldType

class PinyinCardState {
  /** The text without tone marks. */
  @fieldType(saveInfo) static pinyin: string
  /** The text as it is shown. */
  @fieldType(saveInfo) static tonePinyin: string
  /** The tones of a single syllable are shown beside it, to choose from. */
  @fieldType(saveInfo) static isTonePinyinsVisible: boolean | undefined
  @fieldType(saveInfo) static pronounceList: Pronounce[]
  /** One for each character of the text, or none at all. */
  @fieldType(saveInfo) static brushes: LetterBrush[] | undefined
  /** Of the writing lines. */
  @fieldType(saveInfo) static lineColor: SaveRecord | undefined
  /** Behind the writing lines. */
  @fieldType(saveInfo) static background: SaveRecord | undefined
  /** Of all that is behind the text. */
  @fieldType(saveInfo) static opacity: number | undefined
  @fieldType(session) static ctrlRotate = false
  @fieldType(session) static ctrlRatioLocked = true
}

class PinyinCardAttributes {
  /** Somebody is typing. */
  @fieldType(session) static isEdit: boolean | undefined
  @fieldType(session) static ctrlEdgeResize = false
  @fieldType(session) static ctrlCanAddElementMask = false
  @fieldType(session) static ctrlElementHyperlink = false
}

export class PinyinCardData extends ElementData<
  FieldsOf<typeof PinyinCardState> & FieldsOf<typeof PinyinCardAttributes>
> {
  static StateField: object = PinyinCardState
  static AttributeField: object = PinyinCardAttributes
}

export class PinyinCardModel extends ElementModel<PinyinCardData, PinyinCardController> {
  constructor({ initData, id }: ModelInit) {
    super({ id, initData: preparePinyinInitData(initData), dataConstructor: PinyinCardData })
    this.ctrlElement = new PinyinCardController({ slideId: initData.slideId, data: this.data })
  }
}
