/*
 * Ties an unattached card to the selection: it is selected on arrival, hidden when the selection
 * leaves it, and attached once a resize has really changed its size. The effect runs again when
 * isAttached changes, so an attached card has no listeners here.
 */
import { isEqual } from 'lodash-es'
import { useEffect } from 'react'
import { useService } from '../../../kernel/di/useService'
import { IElementService } from '../../../kernel/ids/IElementService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import type { RemarkModel } from '../RemarkModel'

/** A card that follows its host is there as long as it is selected. Resizing attaches it to its place. */
export function useAttachment({ id, data, ctrlElement }: RemarkModel) {
  const selection = useService(ISelectionService)
  const elementService = useService(IElementService)
  const { isAttached } = ctrlElement

  useEffect(() => {
    if (isAttached) return undefined
    // Undo and redo bring cards back too.
    if (!selection.getSelectedElementIds().includes(id)) selection.setSelectedElementIds([id])
    const sizeOf = () => data.getSome(['width', 'height'])
    let before = sizeOf()
    const subscriptions = [
      selection.onSelectedElementChange(({ newSelectedElementIds }) => {
        // Asks the controller again instead of using the value of the render, which may be out of
        // date by the time the selection changes.
        if (!newSelectedElementIds.includes(id) && !ctrlElement.isAttached) ctrlElement.hide()
      }),
      elementService.onBeforeElementResize((event) => {
        if (event.id === id) before = sizeOf()
      }),
      elementService.onElementResize((event) => {
        // A resize that ends at the size it began with, say 300 by 200 both times, does not attach
        // the card.
        if (event.id === id && !isEqual(before, sizeOf())) ctrlElement.switchToAttachStatus()
      }),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [id, data, ctrlElement, isAttached, selection, elementService])
}
