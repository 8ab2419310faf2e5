import { useRef } from 'react'
import { LoggerClient, SystemClient } from '@pages/channels'
import { isLinux } from '@pages/features/host-page'
import type { DesktopCaptureFile } from '@pages/features/interaction'
import { ChildWindowManager, getCurrentWindow } from '@pages/window-system'
import { WindowKey } from '@shared/window-keys'

/** The second click of a double click would go to what lies below the hidden toolbar. */
const doubleClickMs = 250
/** Until a hidden window has left the screen. */
const leaveMs = () => (isLinux() ? 300 : 10)

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** Opens the answer card on a picture of the desktop, without the toolbar in it. */
export function useInteractionOpening() {
  const capture = useRef<DesktopCaptureFile>(undefined)

  return async function openInteraction() {
    const windows = ChildWindowManager.getInstance()
    const toolbar = getCurrentWindow()
    if (windows.get(WindowKey.interaction)?.isRunning()) return windows.show(WindowKey.interaction, capture.current)
    try {
      await pause(doubleClickMs)
      toolbar?.hide()
      await pause(leaveMs())
      capture.current = await SystemClient.getCurrentDesktopCaptureFilePath()
      windows.show(WindowKey.interaction, capture.current)
    } catch (error) {
      LoggerClient.error('openInteractionModal', error)
    } finally {
      toolbar?.show()
    }
  }
}
