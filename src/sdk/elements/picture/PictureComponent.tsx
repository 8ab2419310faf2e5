import type { ComponentDescriptor } from '../../core/registry/ComponentDescriptor'
import { pictureAddress } from '../../core/slide/view/SlideBackground'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { SaveRecord } from '../../model/SaveRecord'
import { nested, text } from '../../save-info/FieldsParser'
import { UriParser } from '../../save-info/links/UriParser'
import { elementParser } from '../elementParser'

class PictureState {
  @fieldType(EFieldType.saveInfo) static source: SaveRecord | undefined
  @fieldType(EFieldType.saveInfo) static pictureName: string | undefined
}
class PictureData extends ElementData<FieldsOf<typeof PictureState>> {
  static StateField: object = PictureState
}
class PictureModel extends ElementModel<PictureData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: PictureData })
  }
}

function PictureRenderer({ model: { data } }: { model: PictureModel }) {
  const source = data.getIn('source')
  const { width, height } = data.getSome(['width', 'height'])
  return source ? (
    <img src={pictureAddress(source, false)} alt="" draggable={false} style={{ display: 'block', width, height }} />
  ) : null
}

export const PictureComponent: ComponentDescriptor = {
  type: 'Picture',
  model: PictureModel,
  renderer: PictureRenderer,
  pureRenderer: false,
  saveInfoParser: [elementParser('Picture', { source: nested(UriParser), pictureName: text })],
}
