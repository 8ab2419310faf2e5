import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { useIsCopy } from '../../../core/element-view/useIsCopy'
import type { TextModel } from '../TextModel'
import { TextEditView } from './TextEditView'
import { TextViewRenderer } from './TextViewRenderer'

export function TextRenderer({ model }: { model: TextModel }) {
  const isEditMode = useService(IConfigService).isEditMode()
  const isCopy = useIsCopy()
  const richText = model.data.getIn('richText')
  if (!richText) return null
  return isEditMode && !isCopy ? (
    <TextEditView model={model} />
  ) : (
    <TextViewRenderer model={model} richText={richText} isCopy={isCopy} />
  )
}
