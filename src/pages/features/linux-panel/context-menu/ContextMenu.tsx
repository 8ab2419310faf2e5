import { WindowKey } from '@shared/window-keys'
import { useEffect, useMemo } from 'react'
import { linuxPanelClients } from '@pages/channels'
import { CloseIcon } from '@pages/ui-kit'
import { LocalPicture } from '../LocalPicture'
import { panelPage, type PanelPageProps } from '../PanelPage'
import styles from './ContextMenu.module.css'
import { groupMenuItems, placeMenu, type ContextMenuState, type MenuItem } from './contextMenuState'

/** The actions of an application, for the task bar and for the start menu. */
function ContextMenu({ currentWindow, state }: PanelPageProps<ContextMenuState>) {
  const groups = useMemo(() => (state ? groupMenuItems(state) : []), [state])

  useEffect(() => {
    if (!state) return currentWindow.hide()
    const { width, height, position } = placeMenu(state, groups.flat().length)
    void currentWindow.setSize(width, height, position)
  }, [currentWindow, state, groups])
  useEffect(() => currentWindow.on('blur', () => currentWindow.hide()), [currentWindow])

  function choose(item: MenuItem) {
    if ('actionExec' in item) linuxPanelClients.panel.execActionCommand(item.actionExec, item.terminal)
    else linuxPanelClients.window.batchCloseWindow(state!.windowIds)
    currentWindow.hide()
  }

  return (
    <div className={styles.menu} role="menu">
      {groups.map((items) => (
        <div key={items[0].actionUid} className={styles.group}>
          {items.map((item) => (
            <button
              key={item.actionUid}
              type="button"
              role="menuitem"
              className={styles.item}
              onClick={() => choose(item)}
            >
              {'iconPath' in item ? <LocalPicture path={item.iconPath} /> : <CloseIcon />}
              <span>{item.actionName}</span>
            </button>
          ))}
        </div>
      ))}
    </div>
  )
}

export default panelPage(WindowKey.linuxContextMenu, ContextMenu)
