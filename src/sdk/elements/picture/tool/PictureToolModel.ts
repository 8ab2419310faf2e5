import type { Point, Size } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { ModelInit } from '../../../model/BaseModel'
import { CtrlElement } from '../../../model/CtrlElement'
import { ElementData } from '../../../model/ElementData'
import { ElementModel } from '../../../model/ElementModel'
import { EFieldType, fieldType } from '../../../model/fieldType'
import type { FieldsOf } from '../../../model/ModelData'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'
import type { PictureRegion } from '../pictureRecords'

const { session } = EFieldType

class PictureToolAttributes {
  /** Model id of the picture below the tool. */
  @fieldType(session) static pictureId: string
  /** Address of its image. */
  @fieldType(session) static source: string
  /** Degrees. */
  @fieldType(session) static picRotation: number
  /** Of the image, in pixels. */
  @fieldType(session) static metaSize: Size
  /** Of the element. */
  @fieldType(session) static pictureSize: Size
  /** The corner of the picture's unturned box on the slide. */
  @fieldType(session) static coordinateInfo: Point
  @fieldType(session) static displayRegion: PictureRegion
  /** From 0 to 1. */
  @fieldType(session) static alpha: number
  @fieldType(session) static slideSize: Size
  /** In pixels of the page. */
  @fieldType(session) static stageSize: Size
}

class PictureToolData extends ElementData<FieldsOf<typeof PictureToolAttributes>> {
  static AttributeField: object = PictureToolAttributes
}

class PictureToolController extends CtrlElement<PictureToolData> {
  deleteSelf(id: string) {
    serviceAccessor.slideService.deleteElements([id], this.slideId)
  }
}

/** A tool that lies over a picture is an element of its own, which lives in memory only. */
export class PictureToolModel extends ElementModel<PictureToolData, PictureToolController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: PictureToolData })
    this.ctrlElement = new PictureToolController({ slideId: init.initData.slideId, data: this.data })
  }
}

export const pictureToolCreator = (type: string) => async (fields: SaveRecord) => ({
  ...ElementSaveInfoCreator(fields),
  ...fields,
  _type: type,
})
