/*
 * Draws the start menu: a search field above the installed applications, each a button that starts
 * its application or opens a context menu for it. The list is kept up to date by useDesktopList,
 * and sorted and filtered again on each render. Escape, losing the focus and starting an
 * application all go through close, which also clears the search and takes the context menu along.
 */
import type { InstalledApplication } from '@shared/channels/linuxPanel'
import { WindowKey } from '@shared/window-keys'
import { useCallback, useEffect, useRef, useState, type MouseEvent } from 'react'
import { linuxPanelClients } from '@pages/channels'
import { EllipsisText, TextInput } from '@pages/ui-kit'
import type { PageHandle } from '@pages/window-system'
import { menuActionsOf } from '../context-menu/contextMenuState'
import { LocalPicture } from '../LocalPicture'
import { panelPage, type PanelPageProps } from '../PanelPage'
import { hideWindow, showWindow } from '../panelWindows'
import { useDesktopList } from '../useDesktopList'
import { findApplications, sortApplications } from './findApplications'
import styles from './StartMenu.module.css'

const { startMenu } = linuxPanelClients
/**
 * Made once outside the component, because useDesktopList subscribes and loads again whenever one
 * of these functions changes its identity.
 */
const list = { load: () => startMenu.getAll(), onChange: (reload: () => void) => startMenu.onAppChange(reload) }

const hideContextMenu = () => hideWindow(WindowKey.linuxStartMenuContextMenu)

function StartMenu({ currentWindow }: PanelPageProps) {
  const applications = sortApplications(useDesktopList(list))
  const [searchText, setSearchText] = useState('')
  const rows = useRef<HTMLDivElement>(null)

  // Keeps its identity while the window stays the same; otherwise the effect below would replace
  // its listeners on each render.
  const close = useCallback(() => {
    setSearchText('')
    currentWindow.hide()
    hideContextMenu()
  }, [currentWindow])

  useEffect(() => {
    const closeByKey = ({ key }: KeyboardEvent) => key === 'Escape' && close()
    // Scrolling happens once the page is hidden, so the next opening starts at the top without a
    // visible jump.
    const scrollBack = () => document.hidden && rows.current?.scrollTo(0, 0)
    document.addEventListener('keydown', closeByKey)
    document.addEventListener('visibilitychange', scrollBack)
    const stopListening = currentWindow.on('blur', close)
    return () => {
      document.removeEventListener('keydown', closeByKey)
      document.removeEventListener('visibilitychange', scrollBack)
      stopListening()
    }
  }, [currentWindow, close])

  // With no window ids, groupMenuItems leaves out the closing entry.
  async function openContextMenu({ id, iconPath, actions }: InstalledApplication, { clientX, clientY }: MouseEvent) {
    // The pointer is measured from the window's corner, the menu from the screen's. A window at 8,
    // 300 and a pointer at 40, 50 put the menu at 48, 350.
    const [left, top] = await (currentWindow.getHandler() as PageHandle).getPosition()
    showWindow(WindowKey.linuxStartMenuContextMenu, {
      position: { x: left + clientX, y: top + clientY },
      actions: menuActionsOf(actions, { iconPath, desktopFile: id }),
      windowIds: [],
    })
  }

  function press(application: InstalledApplication, event: MouseEvent) {
    // Button 0 is the left one and 2 the right one; other buttons do nothing here.
    if (event.button === 0) {
      close()
      startMenu.execApplication(application.id)
    }
    if (event.button === 2) {
      // The menu around it would hide the context menu again.
      event.stopPropagation()
      void openContextMenu(application, event)
    }
  }

  return (
    <div className={styles.menu} onMouseUp={hideContextMenu}>
      <TextInput
        type="search"
        placeholder="搜索应用名称"
        value={searchText}
        onChange={({ target }) => setSearchText(target.value)}
      />
      <div ref={rows} className={styles.rows}>
        {findApplications(applications, searchText).map((application) => (
          <button
            key={application.id}
            type="button"
            className={styles.row}
            onMouseUp={(event) => press(application, event)}
          >
            <LocalPicture path={application.iconPath} />
            <EllipsisText text={application.name} ellipsis />
          </button>
        ))}
      </div>
    </div>
  )
}

export default panelPage(WindowKey.linuxStartMenu, StartMenu)
