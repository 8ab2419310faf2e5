import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { useIsTextCopy } from '../../../text-layer/useIsTextCopy'
import type { TextModel } from '../TextModel'
import { TextEditView } from './TextEditView'
import { TextViewRenderer } from './TextViewRenderer'

export function TextRenderer({ model }: { model: TextModel }) {
  const isEditMode = useService(IConfigService).isEditMode()
  const isCopy = useIsTextCopy()
  const richText = model.data.getIn('richText')
  if (!richText) return null
  return isEditMode && !isCopy ? (
    <TextEditView model={model} richText={richText} />
  ) : (
    <TextViewRenderer model={model} richText={richText} isCopy={isCopy} />
  )
}
