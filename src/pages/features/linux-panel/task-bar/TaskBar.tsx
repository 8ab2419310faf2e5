/*
 * Lays out the task bar and tells the desktop, a moment after mounting, which part of the screen
 * it takes. Releasing a mouse button on the bar hides the context menu, unless a child stops the
 * event, as WindowList does when it opens that menu.
 */
import { WindowKey } from '@shared/window-keys'
import { useEffect } from 'react'
import { linuxPanelClients } from '@pages/channels'
import type { ChildWindowObject, PageHandle } from '@pages/window-system'
import { panelPage, type PanelPageProps } from '../PanelPage'
import { hideWindow } from '../panelWindows'
import { Clock } from './Clock'
import { StartButton } from './StartButton'
import { StatusItems } from './StatusItems'
import styles from './TaskBar.module.css'
import { ToggleDesktop } from './ToggleDesktop'
import { WindowList } from './WindowList'

/** The window has its place by then. */
const announceAfterMs = 500

function TaskBar({ currentWindow }: PanelPageProps) {
  // Unmounting within the delay cancels the announcement.
  useEffect(() => {
    const timer = setTimeout(() => void announcePanel(currentWindow), announceAfterMs)
    return () => clearTimeout(timer)
  }, [currentWindow])

  return (
    <div className={styles.bar} onMouseUp={() => hideWindow(WindowKey.linuxContextMenu)}>
      <StartButton />
      <div className={styles.divider} />
      <WindowList />
      <StatusItems />
      <Clock />
      <ToggleDesktop />
    </div>
  )
}

/** Tells the desktop where its panel is, so that other windows keep clear of it. */
async function announcePanel(currentWindow: ChildWindowObject) {
  const page = currentWindow.getHandler() as PageHandle
  // Handle and position come asynchronously and don't depend on each other, so they are requested
  // together; the size is read after both have arrived.
  const [handle, [x, y]] = await Promise.all([page.getInt32Handle(), page.getPosition()])
  const { width, height } = currentWindow.getRect()
  linuxPanelClients.panel.setFrontend(handle, x, y, width, height)
}

export default panelPage(WindowKey.linuxPanel, TaskBar)
