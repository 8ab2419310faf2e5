import { orvuDepsContainer } from '../../../kernel/di/container'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import type { ModelInit } from '../../../model/BaseModel'
import { CtrlElement } from '../../../model/CtrlElement'
import { ElementData } from '../../../model/ElementData'
import { ElementModel } from '../../../model/ElementModel'
import { EFieldType, fieldType } from '../../../model/fieldType'
import type { FieldsOf } from '../../../model/ModelData'
import type { Point, Size } from '../../../model/PositionInfo'
import type { SaveRecord } from '../../../model/SaveRecord'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'
import type { PictureRegion } from '../pictureRecords'

/** What the cropping tool asks of the picture. */
export interface CropRequest extends Size {
  displayRegion: PictureRegion
  /** How far the picture's box moves, in slide units. */
  diffX: number
  diffY: number
}

const { session } = EFieldType

class CropPictureAttributes {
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
  @fieldType(session) static slideSize: Size
  /** In pixels of the page. */
  @fieldType(session) static stageSize: Size
}

export class CropPictureData extends ElementData<FieldsOf<typeof CropPictureAttributes>> {
  static AttributeField: object = CropPictureAttributes
}

class CropPictureController extends CtrlElement<CropPictureData> {
  deleteSelf(id: string) {
    orvuDepsContainer.get(ISlideService).deleteElements([id], this.slideId)
  }
}

export class CropPictureModel extends ElementModel<CropPictureData, CropPictureController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: CropPictureData })
    this.ctrlElement = new CropPictureController({ slideId: init.initData.slideId, data: this.data })
  }
}

export async function cropPictureCreator(fields: SaveRecord): Promise<SaveRecord> {
  return { ...ElementSaveInfoCreator(fields), ...fields, _type: 'CropPicture' }
}
