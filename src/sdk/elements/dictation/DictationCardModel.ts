import type { ModelInit } from '../../model/BaseModel'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import { WebElementData } from '../web-card/WebElementData'
import type { DictationUnit, MaterialInfo, SettingInfo } from './records/dictationRecords'

const { saveInfo, session } = EFieldType

/** How far the dictation of a card has come. */
export enum DictationStatus {
  /** The teacher checks the volume. */
  VOLUME = 2,
  /** The number of words and the time for writing are announced. */
  PREPARE = 3,
  DICTATION = 4,
  END = 5,
}

class DictationCardState {
  /** Of the readings, from 0 to 1. */
  @fieldType(session) static volume = 0.3
  @fieldType(session) static dictationStatus = DictationStatus.VOLUME
  @fieldType(session) static ctrlRotate = false
  @fieldType(saveInfo) static materialInfo: MaterialInfo
  @fieldType(saveInfo) static settingInfo: SettingInfo
  @fieldType(saveInfo) static unitsInfos: DictationUnit[]
  @fieldType(saveInfo) static title: string | undefined
  @fieldType(saveInfo) static count: number
}

class DictationCardAttributes {
  @fieldType(session) static ctrlCanClone = false
}

class DictationCardData extends WebElementData<FieldsOf<typeof DictationCardState>> {
  static StateField: object = DictationCardState
  static AttributeField: object = DictationCardAttributes
}

/** A list of words to be read aloud to a class, of English or of Chinese ones. */
export class DictationCardModel extends ElementModel<DictationCardData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: DictationCardData })
  }

  get isChinese(): boolean {
    return this.data.get('_type') === 'ChineseDictationCard'
  }
}
