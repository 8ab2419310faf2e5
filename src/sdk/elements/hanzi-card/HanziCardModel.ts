/*
 * Declares the data of a character card and builds its model. Fields are tagged either as part of
 * the save info or as belonging to the session, and the data class joins both groups into one
 * type. The model fits the width to the cells first, then creates the data and hands it to the
 * controller.
 */
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { Pronounce } from '../pinyin/pinyinText'
import { fitToCells, HanziCardController } from './HanziCardController'
import type { HanziInfo } from './records/HanziInfo'

const { saveInfo, session } = EFieldType

class HanziCardState {
  /** The cells from left to right. */
  @fieldType(saveInfo) static hanziList: HanziInfo[]
  @fieldType(session) static ctrlRotate = false
  /**
   * The controller leaves this field out of the editable properties it reports.
   */
  @fieldType(session) static ctrlRatioLocked = true
}

class HanziCardAttributes {
  /** Recordings of all readings of the first character. */
  @fieldType(saveInfo) static pronounceList: Pronounce[]
  /** Just inserted and not shown yet. */
  @fieldType(session) static firstAdd: boolean | undefined
  /** The caret is in one of the cells. */
  @fieldType(session) static isEdit: boolean | undefined
  @fieldType(session) static ctrlEdgeResize = false
  @fieldType(session) static ctrlCanAddElementMask = false
  @fieldType(session) static ctrlElementHyperlink = false
}

export class HanziCardData extends ElementData<FieldsOf<typeof HanziCardState> & FieldsOf<typeof HanziCardAttributes>> {
  static StateField: object = HanziCardState
  static AttributeField: object = HanziCardAttributes
}

export class HanziCardModel extends ElementModel<HanziCardData, HanziCardController> {
  constructor({ initData, id }: ModelInit) {
    // The stored width is replaced before the data is created: three cells at twice the cell
    // height make a card six cell widths wide.
    super({ id, initData: fitToCells(initData), dataConstructor: HanziCardData })
    // The controller works on the data that the base constructor has created, so it can't be made
    // before the super call.
    this.ctrlElement = new HanziCardController({ slideId: initData.slideId, data: this.data })
  }
}
