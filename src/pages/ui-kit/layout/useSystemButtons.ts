import { ChildWindowManager } from '@pages/window-system'
import { useCallback, useSyncExternalStore } from 'react'

/** What the buttons of a title bar do with the window of that key. Without such a window they do nothing. */
export function useSystemButtons(windowKey: string, canMaximize: boolean) {
  const controlled = ChildWindowManager.getInstance().get(windowKey)
  const subscribe = useCallback(
    (onChange: () => void) => {
      if (!controlled || !canMaximize) return () => {}
      const stops = [controlled.on('maximize', () => onChange()), controlled.on('unmaximize', () => onChange())]
      return () => stops.forEach((stop) => stop())
    },
    [controlled, canMaximize],
  )
  const isMaximized = useSyncExternalStore(subscribe, () => Boolean(controlled?.isMaximize()))

  return {
    isMaximized,
    minimize: () => controlled?.minimize(),
    toggleMaximize: () => (controlled?.isMaximize() ? controlled.unmaximize() : controlled?.maximize()),
    close: () => controlled?.close(),
    hide: () => controlled?.hide(),
  }
}
