import { recordStep } from '../../editing/history/recordStep'
import type { ModelInit } from '../../model/BaseModel'
import { CtrlElement } from '../../model/CtrlElement'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { Link } from '../../save-info/links/links'
import { WebElementData } from '../web-card/WebElementData'
import { downloadPicture, type PhysicalGraphAddresses } from './physicalGraphPicture'

const { saveInfo } = EFieldType

class PhysicalGraphState {
  /** Kept for other programs. */
  @fieldType(saveInfo) static displayUrl: string | undefined
  /** The diagram in the web editor. */
  @fieldType(saveInfo) static editUrl: string | undefined
  @fieldType(saveInfo) static imageUri: Link | undefined
  /** What is shown; usually the same as `imageUri`. */
  @fieldType(saveInfo) static thumbnail: Link | undefined
}

class PhysicalGraphData extends WebElementData<FieldsOf<typeof PhysicalGraphState>> {
  static StateField: object = PhysicalGraphState
}

class PhysicalGraphController extends CtrlElement<PhysicalGraphData> {
  /** Shows another diagram in the same place. */
  async replaceData({ editUrl, displayUrl, thumbUrl }: PhysicalGraphAddresses) {
    const { picture } = await downloadPicture(thumbUrl)
    recordStep(() => void this.data.merge({ editUrl, displayUrl, imageUri: picture, thumbnail: picture }))
  }
}

export class PhysicalGraphModel extends ElementModel<PhysicalGraphData, PhysicalGraphController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: PhysicalGraphData })
    this.ctrlElement = new PhysicalGraphController({ slideId: init.initData.slideId, data: this.data })
  }
}
