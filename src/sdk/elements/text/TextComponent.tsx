import type { ComponentDescriptor } from '../../core/registry/ComponentDescriptor'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { SaveRecord } from '../../model/SaveRecord'
import { nested } from '../../save-info/FieldsParser'
import { RichTextSaveInfoParser } from '../../save-info/text/RichTextSaveInfoParser'
import { RichTextView } from '../../text-layer/RichTextView'
import { elementParser } from '../elementParser'

class TextState {
  @fieldType(EFieldType.saveInfo) static richText: SaveRecord | undefined
}
class TextData extends ElementData<FieldsOf<typeof TextState>> {
  static StateField: object = TextState
}
class TextModel extends ElementModel<TextData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: TextData })
  }
}

function TextRenderer({ model }: { model: TextModel }) {
  const richText = model.data.getIn('richText')
  return richText ? <RichTextView richText={richText} /> : null
}

export const TextComponent: ComponentDescriptor = {
  type: 'Text',
  model: TextModel,
  renderer: TextRenderer,
  pureRenderer: false,
  saveInfoParser: [elementParser('Text', { richText: nested(RichTextSaveInfoParser) })],
}
