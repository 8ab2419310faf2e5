/*
 * Lets a component render again only when its element becomes, or stops being, the single selected
 * one; the snapshot is a boolean, so other changes of the selection cause no render.
 */
import { useCallback, useSyncExternalStore } from 'react'
import { useService } from '../../kernel/di/useService'
import { ISelectionService } from '../../kernel/ids/ISelectionService'

/** Whether the element is all that is selected. */
export function useIsOnlySelected(id: string): boolean {
  const selection = useService(ISelectionService)
  // Kept stable, or React would subscribe anew on each render.
  const subscribe = useCallback(
    (listener: () => void) => {
      const subscription = selection.onSelectedElementChange(listener)
      return () => subscription.dispose()
    },
    [selection],
  )
  return useSyncExternalStore(subscribe, () => {
    const [first, ...others] = selection.getSelectedElementIds()
    return first === id && others.length === 0
  })
}
