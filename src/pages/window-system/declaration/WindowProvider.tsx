import { createContext, type ReactNode, useCallback, useMemo, useState, useSyncExternalStore } from 'react'
import { ChildWindowManager } from '../ChildWindowManager'
import { DomChildWindow } from '../child-window/DomChildWindow'
import { WindowOpenChildWindow } from '../child-window/WindowOpenChildWindow'
import type { ChildWindowObject, ChildWindowProps } from '../types'
import { ownWindowKey } from '../windowKey'

interface WindowState {
  currentWindow?: ChildWindowObject
  extraState?: unknown
}

export const WindowContext = createContext<WindowState>({})

interface WindowProviderProps {
  initialState: { options?: ChildWindowProps; key?: string }
  children?: ReactNode
}

/** Gives its children the window of a key. The first to ask for a declared window creates it. */
export function WindowProvider({ initialState, children }: WindowProviderProps) {
  const [currentWindow] = useState(() => findOrCreateWindow(initialState))
  const subscribe = useCallback(
    (onChange: () => void) => currentWindow.on('extraStateUpdate', () => onChange()),
    [currentWindow],
  )
  const extraState = useSyncExternalStore(subscribe, () => currentWindow.getOptions().extraState)
  const state = useMemo(() => ({ currentWindow, extraState }), [currentWindow, extraState])
  return <WindowContext.Provider value={state}>{children}</WindowContext.Provider>
}

function findOrCreateWindow({ options, key = ownWindowKey() }: WindowProviderProps['initialState']): ChildWindowObject {
  const manager = ChildWindowManager.getInstance()
  const registered = key === undefined ? undefined : manager.get(key)
  if (registered) return registered
  if (!options) throw new Error(`There is no window "${key}". Declare it in the host page.`)
  const created = options.loadType === 'windowOpen' ? new WindowOpenChildWindow(options) : new DomChildWindow(options)
  manager.add(created)
  return created
}
