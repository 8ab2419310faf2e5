import { orvuDepsContainer } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { II18ner } from '../../kernel/ids/II18ner'
import type { ShapeCropTransform } from '../../ui/useImageTransformStyle'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { BlobUri, HttpUri } from '../../save-info/links/links'
import { PictureController } from './PictureController'
import type { PictureMetaData, PictureRegion, PictureStyle } from './pictureRecords'
import type { ClipPathData, StrokePathData } from './shape-crop/CropShapePath'

const { saveInfo, session } = EFieldType

class PictureState {
  @fieldType(saveInfo) static source: HttpUri | BlobUri | undefined
  /** From 0 to 1. */
  @fieldType(saveInfo) static alpha: number | undefined
  @fieldType(saveInfo) static pictureName: string | undefined
  /** In pixels of the `pictureSize` of `metaData`. */
  @fieldType(saveInfo) static displayRegion: PictureRegion | undefined
  @fieldType(saveInfo) static style: PictureStyle | undefined
  @fieldType(saveInfo) static metaData: PictureMetaData | undefined
  @fieldType(session) static ctrlRatioLocked = true
  /** How the image lies in the shapes that crop the picture. */
  @fieldType(session) static imageShapeCropTransform: ShapeCropTransform | undefined
  @fieldType(session) static clipShapePathDataList: ClipPathData[] = []
  @fieldType(session) static clipStrokeShapePathDataList: StrokePathData[] = []
}

class PictureAttributes {
  /** Id of the clip path in the page, and the CSS reference to it. */
  @fieldType(session) static clipPathResourceKey: string | undefined
  @fieldType(session) static clipPathResourceUrl: string | undefined
  @fieldType(session) static ctrlRotate = true
}

export class PictureData extends ElementData<FieldsOf<typeof PictureState> & FieldsOf<typeof PictureAttributes>> {
  static StateField: object = PictureState
  static AttributeField: object = PictureAttributes
}

export class PictureModel extends ElementModel<PictureData, PictureController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: PictureData })
    this.ctrlElement = new PictureController({ slideId: init.initData.slideId, data: this.data, id: this.id })
  }

  getSource() {
    return this.data.get('source')
  }

  getBlob() {}

  /** Entries for menus that a host draws itself. */
  getMenuSetting() {
    const entry = {
      type: 'export_picture',
      value: orvuDepsContainer.get(II18ner).formatMessage('picture:config_export_picture'),
      disable: serviceAccessor.selectionService.getSelectedElementIds().length > 1,
      triggle: { cb: () => this.ctrlElement.saveAsFile() },
    }
    return { custom: [entry] }
  }
}
