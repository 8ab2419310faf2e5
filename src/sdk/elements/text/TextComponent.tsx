import { useContext } from 'react'
import type { ComponentDescriptor } from '../../core/registry/ComponentDescriptor'
import { ContainerPureContext } from '../../kernel/container/containerContexts'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import { nested } from '../../save-info/FieldsParser'
import { RichTextSaveInfoParser } from '../../save-info/text/RichTextSaveInfoParser'
import { EditableText } from '../../text-layer/EditableText'
import type { RichText } from '../../text-layer/RichText'
import { RichTextView } from '../../text-layer/RichTextView'
import { elementParser } from '../elementParser'

class TextState {
  @fieldType(EFieldType.saveInfo) static richText: RichText | undefined
}
class TextData extends ElementData<FieldsOf<typeof TextState>> {
  static StateField: object = TextState
}
class TextModel extends ElementModel<TextData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: TextData })
  }
}

const textPadding = 10

function TextRenderer({ model }: { model: TextModel }) {
  const { isPure } = useContext(ContainerPureContext)
  const isEditMode = useService(IConfigService).isEditMode()
  const richText = model.data.getIn('richText')
  if (!richText) return null
  const box = { ...model.data.getSome(['width', 'height']), padding: textPadding }
  if (isPure || !isEditMode)
    return <RichTextView richText={richText} {...box} editorId={isPure ? undefined : model.id} />
  const store = (changed: RichText) => model.data.set('richText', changed)
  return <EditableText model={model} richText={richText} {...box} onEdit={store} />
}

export const TextComponent: ComponentDescriptor = {
  type: 'Text',
  model: TextModel,
  renderer: TextRenderer,
  pureRenderer: false,
  saveInfoParser: [elementParser('Text', { richText: nested(RichTextSaveInfoParser) })],
}
