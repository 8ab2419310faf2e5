/*
 * Chooses how a remark is drawn: a copy is only shown, a card in edit mode can be written on, and
 * otherwise it is shown with a working hide button. Hiding is recorded as a step in both modes.
 */
import { recordStep } from '../../../editing/history/recordStep'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { useIsCopy } from '../../../core/element-view/useIsCopy'
import type { RemarkModel } from '../RemarkModel'
import { EditedRemark } from './EditedRemark'
import { RemarkElement } from './RemarkElement'
import { ShownRemarkText } from './RemarkText'
import { useAttachment } from './useAttachment'
import { useCardScale } from './useCardScale'

interface RemarkProps {
  model: RemarkModel
}

export function RemarkRenderer({ model }: RemarkProps) {
  const isEditing = useService(IConfigService).isEditMode()
  // Asked before the mode, so that a copy never reaches useAttachment, which would change the
  // selection or hide the card.
  if (useIsCopy()) return <ShownRemark model={model} />
  return isEditing ? <EditedRemark model={model} /> : <PlayedRemark model={model} />
}

/**
 * A component of its own, since a hook cannot be called on a condition: the attachment runs for a
 * played card and not for a copy.
 */
function PlayedRemark({ model }: RemarkProps) {
  useAttachment(model)
  return <ShownRemark model={model} onHide={() => recordStep(() => model.ctrlElement.hide())} />
}

function ShownRemark({ model, onHide }: RemarkProps & { onHide?(): void }) {
  const { card, scale } = useCardScale(model)
  return (
    <RemarkElement
      card={card}
      scale={scale}
      title={<ShownRemarkText model={model} name="title" />}
      content={<ShownRemarkText model={model} name="content" />}
      onHide={onHide}
    />
  )
}
