import { useContext, useEffect, useRef } from 'react'
import type { ChildWindowProps } from '../types'
import { afterFirstWindow } from './afterFirstWindow'
import { WindowContext } from './WindowProvider'

/** Stands in the host page for a native window, and opens, shows and hides it as its declaration says. */
export function NativeWindowMarker({ lazyRender, cKey, show }: Pick<ChildWindowProps, 'lazyRender' | 'cKey' | 'show'>) {
  const currentWindow = useContext(WindowContext).currentWindow!
  const isDeclared = useRef(false)

  useEffect(() => {
    if (isDeclared.current) {
      if (show === true) currentWindow.show()
      else if (show === false) currentWindow.hide()
      return
    }
    isDeclared.current = true
    if (lazyRender && show !== true) return
    if (show !== false) return currentWindow.render()
    return afterFirstWindow(() => {
      if (currentWindow.isRunning()) return
      currentWindow.render()
      currentWindow.hide()
    })
  }, [currentWindow, lazyRender, show])

  return <div windowkey={cKey} />
}
