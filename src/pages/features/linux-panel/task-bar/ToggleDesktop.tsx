/*
 * Asks the desktop by turns to show itself and to undo that, beginning with true.
 */
import { useRef } from 'react'
import { linuxPanelClients } from '@pages/channels'
import styles from './TaskBar.module.css'

export function ToggleDesktop() {
  // Nothing drawn depends on it, so a ref spares a render.
  const isShown = useRef(false)
  function toggle() {
    isShown.current = !isShown.current
    void linuxPanelClients.window.toggleDesktop(isShown.current)
  }
  return <button type="button" className={styles.toggleDesktop} title="显示桌面" onClick={toggle} />
}
