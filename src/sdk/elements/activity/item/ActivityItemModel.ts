import type { CSSProperties } from 'react'
import type { Size } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ModelInit } from '../../../model/BaseModel'
import { ElementData } from '../../../model/ElementData'
import { ElementModel } from '../../../model/ElementModel'
import { EFieldType, fieldType, freshDefault } from '../../../model/fieldType'
import type { FieldsOf } from '../../../model/ModelData'
import type { RichText } from '../../../text-layer/RichText'
import type { ActivityCheckStatus, ActivityResourceType, ActivityType } from '../kinds/activityKinds'
import type { Brush, FormulaContent, JudgeRole } from '../records/activityRecords'
import { ActivityItemController } from './ActivityItemController'

const { saveInfo, session } = EFieldType

/** A gap in the text of a gap filling, from the top left corner of the item. Px. */
export interface HotArea {
  x: number
  y: number
  width: number
  height: number
  /** How the gap looks while materials are moved. */
  className: string
}

class ActivityItemState {
  /** A picture, or the colour of a box with `stroke` and `roundRadius`. */
  @fieldType(saveInfo) static background: Brush | undefined
  /** What the text was before it was last aligned or resized. Shown where there is no `text`, and never written. */
  @fieldType(saveInfo) static richText: RichText | undefined
  @fieldType(saveInfo) static text: RichText | undefined
  @fieldType(saveInfo) static roundRadius: number | undefined
  @fieldType(saveInfo) static strokeThickness: number | undefined
  @fieldType(saveInfo) static stroke: Brush | undefined
  /** 0 counts as unset. */
  @fieldType(session) static horizontalPadding: number | undefined
  @fieldType(saveInfo) static textVerticalAlignment: 'Top' | 'Center' | 'Bottom' | 'Stretch' | undefined
  /** From the edge that the text is aligned to. Px. */
  @fieldType(saveInfo) static textVerticalOffset: number | undefined
  @fieldType(saveInfo) static resourceType: ActivityResourceType | undefined
  /** Empty, or a formula that is shown in place of the text. */
  @fieldType(saveInfo) static contents: FormulaContent[] | undefined
  @fieldType(saveInfo) static judgeRole: JudgeRole | undefined
  @fieldType(session) static ctrlBorder = false
  @fieldType(session) static className = ''
  @fieldType(session) static checkStatus: ActivityCheckStatus | undefined
  @fieldType(session) static checkStatusClass: string | undefined
  /** Set while the item glides to a place. */
  @fieldType(session) static cssStyle: CSSProperties | undefined
  /** Stored ids of the materials whose shadow a container shows: the first one is drawn. */
  @fieldType(session) static overlapElements: string[] | undefined
  /** From the container's left edge to the shadow, px. */
  @fieldType(session) static hotSpotOffset: number | undefined
  /** Where a reset takes the item. */
  @fieldType(session) static initX: number | undefined
  @fieldType(session) static initY: number | undefined
  /** Whether a container has eaten the item. */
  @fieldType(session) static hide: boolean | undefined
  @fieldType(session) static isLocked = false
}

class ActivityItemAttributes {
  @fieldType(session) static isCanInteractive = true
  @fieldType(session) static _isSpecialElement = true
  @fieldType(session) static ctrlPinch = false
  @fieldType(session) static ctrlRotate = false
  @fieldType(session) static hasMask = false
  @fieldType(session) static ctrlToTop = false
  @fieldType(session) static ctrlCanClone = false
  @fieldType(session) static ctrlDelete = false
  @fieldType(saveInfo) static activityId: string | undefined
  /** The resource of the activity's setting that the item shows. */
  @fieldType(saveInfo) static resourceId: string | undefined
  @fieldType(session) static activityType: ActivityType | undefined
  @fieldType(session) static disableLevel = true
  @fieldType(session) static canGroup = false
  @fieldType(session) static ctrlLock = false
  @fieldType(session) static ctrlEditable = true
  @fieldType(session) static ctrlCut = false
  @fieldType(session) static ctrlCopy = false
  @fieldType(session) static hotAreaList = freshDefault<HotArea[]>(() => [])
}

export type ActivityItemFields = FieldsOf<typeof ActivityItemState> & FieldsOf<typeof ActivityItemAttributes>

export class ActivityItemData extends ElementData<ActivityItemFields> {
  static StateField: object = ActivityItemState
  static AttributeField: object = ActivityItemAttributes

  /** An item that takes no room while it is played keeps its size in thumbnails and in the file. */
  get fullSize(): Size {
    const { width, height, originWidth, originHeight } = this.getSome([
      'width',
      'height',
      'originWidth',
      'originHeight',
    ])
    return originWidth && width === 0 ? { width: originWidth, height: originHeight } : { width, height }
  }

  toSaveInfo(): SaveRecord {
    return { ...super.toSaveInfo(), ...this.fullSize }
  }
}

/** A piece of the slide's activity: a material that is moved, or a container that takes materials. */
export class ActivityItemModel extends ElementModel<ActivityItemData, ActivityItemController> {
  constructor({ id, initData }: ModelInit) {
    // Playing locks items; none starts locked, whatever other programs have stored.
    super({ id, initData: { ...initData, isLocked: false, hasMask: false }, dataConstructor: ActivityItemData })
    this.ctrlElement = new ActivityItemController({ slideId: initData.slideId, data: this.data })
  }
}
