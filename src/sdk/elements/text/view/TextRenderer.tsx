import { useContext } from 'react'
import { useIsShadowCopy } from '../../../core/element-view/ShadowCopy'
import { ContainerPureContext } from '../../../kernel/container/containerContexts'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import type { TextModel } from '../TextModel'
import { TextEditView } from './TextEditView'
import { TextViewRenderer } from './TextViewRenderer'

export function TextRenderer({ model }: { model: TextModel }) {
  const isEditMode = useService(IConfigService).isEditMode()
  // Thumbnails and shadows are drawn beside the element itself, which keeps the editor.
  const isCopy = [useContext(ContainerPureContext).isPure, useIsShadowCopy()].includes(true)
  const richText = model.data.getIn('richText')
  if (!richText) return null
  return isEditMode && !isCopy ? (
    <TextEditView model={model} richText={richText} />
  ) : (
    <TextViewRenderer model={model} richText={richText} isCopy={isCopy} />
  )
}
