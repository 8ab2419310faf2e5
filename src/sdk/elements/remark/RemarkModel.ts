import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { RichText } from '../../text-layer/RichText'
import { RemarkController } from './RemarkController'

const { saveInfo, session } = EFieldType

class RemarkState {
  @fieldType(saveInfo) static isShowed = false
  @fieldType(saveInfo) static isAttached = false
  @fieldType(saveInfo) static title: RichText
  @fieldType(saveInfo) static content: RichText
  @fieldType(session) static ctrlRatioLocked = true
}

/** A card lives and goes with its host, so little can be done to it alone. */
class RemarkAttributes {
  static canGroup = false
  @fieldType(session) static ctrlEdgeResize = false
  @fieldType(session) static ctrlRotate = false
  @fieldType(session) static ctrlToTop = false
  @fieldType(session) static ctrlCanClone = false
  @fieldType(session) static ctrlDelete = false
  @fieldType(session) static ctrlCut = false
  @fieldType(session) static ctrlCopy = false
  @fieldType(session) static ctrlLock = false
}

export class RemarkData extends ElementData<FieldsOf<typeof RemarkState>> {
  static StateField: object = RemarkState
  static AttributeField: object = RemarkAttributes

  toSaveInfo(): SaveRecord {
    const { title, content, ...record } = super.toSaveInfo()
    return { ...record, title: sizedByText(title), content: sizedByText(content) }
  }
}

/** Other programs lay the card out around texts of any size. */
const sizedByText = (text: RichText): RichText => ({ ...text, sizeToContent: 'WidthAndHeight' })

/** Hosts make theirs with `createRemark`. */
export class RemarkModel extends ElementModel<RemarkData, RemarkController> {
  constructor({ initData, id }: ModelInit) {
    const ctrlDelete = serviceAccessor.configService.isEditMode()
    super({ id, initData: { ...initData, ctrlDelete }, dataConstructor: RemarkData })
    this.ctrlElement = new RemarkController({ slideId: initData.slideId, data: this.data, host: initData.host })
  }
}
