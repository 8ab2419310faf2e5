import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType, freshDefault } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import { ActivityController } from './ActivityController'
import type { ActivityStatus, ActivityType } from './kinds/activityKinds'
import type { ActivityConfig, ActivitySetting } from './records/activityRecords'

const { saveInfo, session } = EFieldType

class ActivityState {
  @fieldType(saveInfo) static key: ActivityType | undefined
  @fieldType(saveInfo) static isPlayAudio = false
  @fieldType(saveInfo) static activitySetting: ActivitySetting | undefined
  @fieldType(saveInfo) static config: ActivityConfig | undefined
  @fieldType(session) static status: ActivityStatus | undefined
  /** Which material lies in which container or gap. */
  @fieldType(session) static match = freshDefault<SaveRecord>(() => ({}))
  /** Unset counts as true: as the next one. */
  @fieldType(session) static finishResetBtnEnable: boolean | undefined
  @fieldType(session) static checkAnswerBtnEnable: boolean | undefined
  /** Times for each question that the host offers, in whole seconds. */
  @fieldType(saveInfo) static intervalOption: string[] | undefined
}

class ActivityAttributes {
  @fieldType(session) static isCanInteractive = false
  @fieldType(session) static _isSpecialElement = true
  @fieldType(session) static answerBoxVisibility = false
  /** What nobody could read of the configuration. */
  @fieldType(saveInfo) static _unknownConfig: unknown
}

export type ActivityFields = FieldsOf<typeof ActivityState> & FieldsOf<typeof ActivityAttributes>

export class ActivityData extends ElementData<ActivityFields> {
  static StateField: object = ActivityState
  static AttributeField: object = ActivityAttributes
}

/** The activity of a slide: the first of the slide's extensions of the type "Activity". */
export class ActivityModel extends ElementModel<ActivityData, ActivityController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: ActivityData })
    this.ctrlElement = new ActivityController({ slideId: init.initData.slideId, data: this.data })
  }
}
