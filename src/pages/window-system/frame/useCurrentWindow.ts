import { useCallback, useSyncExternalStore } from 'react'
import { ChildWindowManager } from '../ChildWindowManager'
import type { ChildWindowObject } from '../types'
import { ownWindowKey } from '../windowKey'

/** The window that shows this page; none in the host page. */
export function getCurrentWindow(): ChildWindowObject | undefined {
  const key = ownWindowKey()
  return key === undefined ? undefined : ChildWindowManager.getInstance().get(key)
}

/** The page's window and what it was last shown with. */
export function useCurrentWindow<ExtraState = any>() {
  const currentWindow = getCurrentWindow()
  const subscribe = useCallback(
    (onChange: () => void) => currentWindow?.on('extraStateUpdate', () => onChange()) ?? (() => {}),
    [currentWindow],
  )
  const extraState = useSyncExternalStore(
    subscribe,
    () => currentWindow?.getOptions().extraState as ExtraState | undefined,
  )
  return { currentWindow, extraState }
}
