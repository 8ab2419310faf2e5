import { useEffect, type ComponentType } from 'react'
import { useCurrentWindow, withWindowProvider, type ChildWindowObject } from '@pages/window-system'
import { panelTitle } from './panelWindows'

export interface PanelPageProps<State = undefined> {
  currentWindow: ChildWindowObject
  /** What the window was last shown with. */
  state: State | undefined
}

/** Makes the page of a panel window. */
export function panelPage<State>(key: string, Page: ComponentType<PanelPageProps<State>>) {
  return withWindowProvider(key)(function PanelPage() {
    const { currentWindow, extraState } = useCurrentWindow<State>()
    useEffect(() => {
      document.title = panelTitle
    }, [])
    return currentWindow ? <Page currentWindow={currentWindow} state={extraState} /> : null
  })
}
