import { useCallback, useEffect } from 'react'
import { isLinux, teachingToolbarRect } from '@pages/features/host-page'
import { GlobalStore } from '@pages/stores/global'
import { getCurrentWindow } from '@pages/window-system'

/** Folded, the toolbar is a handle at the top of the screen. It always opens unfolded. */
export function useToolbarFolding() {
  const isFolded = GlobalStore((state) => state.teachingToolbarCollapsed)

  /** Resolves when the window has its new size. */
  const setFolded = useCallback(async (folded: boolean) => {
    if (folded) GlobalStore.get().collapseTeachingToolbar()
    else GlobalStore.get().expandTeachingToolbar()
    // Elsewhere the window around it is see-through.
    if (!isLinux()) return
    const { width, height, position } = teachingToolbarRect(folded)
    await getCurrentWindow()?.setSize(width, height, position)
  }, [])

  useEffect(() => GlobalStore.get().expandTeachingToolbar(), [])
  const unfold = useCallback(() => void setFolded(false), [setFolded])
  return { isFolded, fold: () => setFolded(true), unfold }
}
