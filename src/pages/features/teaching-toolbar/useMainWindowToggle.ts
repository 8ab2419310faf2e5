import { useCallback, useEffect, useRef } from 'react'
import { ChildWindowManager, getCurrentWindow } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'

/** Until every window knows whether it has the focus. */
const focusMovesMs = 100

const mainWindow = () => ChildWindowManager.getInstance().get(WindowKey.main)

/**
 * Hides the main window when the teacher has just used it, and shows it otherwise: a board or another program may hide it
 * from sight.
 */
export function useMainWindowToggle() {
  const wasInUse = useRef(mainWindow()?.isFoucs())

  useEffect(() => {
    // A press on the toolbar takes the focus, too.
    const look = () => {
      if (!document.hasFocus()) wasInUse.current = mainWindow()?.isFoucs()
    }
    const lookSoon = () => setTimeout(look, focusMovesMs)
    const stops = [
      mainWindow()?.on('focus', lookSoon),
      mainWindow()?.on('blur', lookSoon),
      getCurrentWindow()?.on('blur', lookSoon),
    ]
    return () => stops.forEach((stop) => stop?.())
  }, [])

  return useCallback(() => {
    const main = mainWindow()
    if (main?.isShow() && wasInUse.current) main.hide()
    else main?.show()
  }, [])
}
