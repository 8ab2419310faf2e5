/*
 * One dialog serves all elements: the model in its state says whose link is edited, and no model
 * means closed. A request sets the model, while a slide switch, a reset or the modal's own
 * `onCancel` clears it.
 */
import { useEffect, useState } from 'react'
import { useService } from '../../kernel/di/useService'
import { IHyperlinkService } from '../../kernel/ids/IHyperlinkService'
import { IModelService } from '../../kernel/ids/IModelService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { ElementModel } from '../../model/ElementModel'
import { HyperlinkEditorModal } from './HyperlinkEditorModal'

/** Edits the link of whichever element a menu or shortcut asks for. */
export function HyperlinkDialog() {
  const hyperlinkService = useService(IHyperlinkService)
  const models = useService(IModelService)
  const stageService = useService(IStageService)
  const [element, setElement] = useState<ElementModel>()
  useEffect(() => {
    const close = () => setElement(undefined)
    // A request that comes while the dialog is open replaces the element. The modal's key then
    // changes, so it mounts anew instead of keeping the drafts of the previous element.
    const subscriptions = [
      hyperlinkService.onOpenHyperlinkModal((id) => setElement(models.getModelSync(id))),
      stageService.onSlideSwitch(close),
      stageService.onReset(close),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [hyperlinkService, models, stageService])

  if (!element) return null
  return (
    <HyperlinkEditorModal
      key={element.id}
      elementId={element.id}
      hyperlinkUrl={element.integrationMap.hyperlink.getHyperlinkUrl('focusLayer') ?? ''}
      elementModel={element}
      onCancel={() => setElement(undefined)}
    />
  )
}
