import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'

const { saveInfo, session, alias } = EFieldType

/** Names the activity. The platform has everything else. */
class OnlineActivityState {
  /** Of the project. */
  @fieldType(saveInfo) static keyName: string | undefined
  @fieldType(saveInfo) static activityName: string | undefined
  /** Of the template. */
  @fieldType(saveInfo) static key: string | undefined
  @fieldType(saveInfo) static activityId: string
  @fieldType(saveInfo) static activityVersion: number | string
  @fieldType(saveInfo) static editUrl: string | undefined
  @fieldType(saveInfo) static changeThemeUrl: string | undefined
  /** Of the theme. */
  @fieldType(saveInfo) static _name: string | undefined
  @fieldType(alias) static alias = { _name: 'name' }
}

class OnlineActivityAttributes {
  @fieldType(session) static isCanInteractive = false
  @fieldType(session) static _isSpecialElement = true
}

class OnlineActivityData extends ElementData<FieldsOf<typeof OnlineActivityState>> {
  static StateField: object = OnlineActivityState
  static AttributeField: object = OnlineActivityAttributes
}

export class OnlineActivityModel extends ElementModel<OnlineActivityData> {
  constructor({ id, initData }: ModelInit) {
    super({ id, initData: { _name: initData.name, ...initData }, dataConstructor: OnlineActivityData })
  }
}
