/*
 * Draws the start button, which opens or closes the start menu just as the Win key does.
 */
import { WindowKey } from '@shared/window-keys'
import { useEffect } from 'react'
import { linuxPanelClients } from '@pages/channels'
import { ToolIcon } from '@pages/ui-kit'
import { hideWindow, isWindowShown, showWindow } from '../panelWindows'
import styles from './TaskBar.module.css'

function toggleStartMenu() {
  // The window itself is asked, since a flag kept here would miss the menu closing by Escape or
  // blur.
  if (isWindowShown(WindowKey.linuxStartMenu)) hideWindow(WindowKey.linuxStartMenu)
  else showWindow(WindowKey.linuxStartMenu)
}

export function StartButton() {
  useEffect(() => linuxPanelClients.startMenu.onWinKeyHandler(toggleStartMenu), [])
  return (
    <button type="button" className={`${styles.button} ${styles.start}`} title="开始菜单" onClick={toggleStartMenu}>
      <ToolIcon name="squares-four" active />
    </button>
  )
}
