import { useEffect } from 'react'
import { useService } from '../../../kernel/di/useService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import type { WordElementModel } from './WordElementModel'

/** The texts of an element are left when something else is selected. Answers how to leave them at once. */
export function useEndOfEditing({ id, ctrlElement }: WordElementModel): () => void {
  const selection = useService(ISelectionService)
  useEffect(() => {
    const subscription = selection.onSelectedElementChange(({ newSelectedElementIds: [selected, ...others] }) => {
      if (selected !== id || others.length > 0) ctrlElement.updateEditingStatus(false)
    })
    return () => subscription.dispose()
  }, [selection, id, ctrlElement])
  return () => ctrlElement.updateEditingStatus(false)
}
