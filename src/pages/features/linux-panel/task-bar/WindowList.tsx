/*
 * Draws one button for each application with open windows and marks the one that holds the focused
 * window. The desktop's list loses the panel's own windows first; the rest goes to groupWindows
 * for drawing and to useHoveredGroup, which shows the pictures. A press that acts cancels the
 * waiting capture first, so that pictures don't appear after it.
 */
import { WindowKey } from '@shared/window-keys'
import { useEffect, useState, type MouseEvent } from 'react'
import { linuxPanelClients } from '@pages/channels'
import { joinClasses } from '@pages/ui-kit'
import { windowMessageChannel } from '@pages/window-system'
import { menuActionsOf, type ContextMenuState } from '../context-menu/contextMenuState'
import { LocalPicture } from '../LocalPicture'
import { PanelMessage, panelTitle, showWindow } from '../panelWindows'
import { useDesktopList } from '../useDesktopList'
import { groupWindows, type WindowGroup } from './groupWindows'
import styles from './TaskBar.module.css'
import { useHoveredGroup } from './useHoveredGroup'

const { window: client } = linuxPanelClients
const list = { load: () => client.listItems(), onChange: (reload: () => void) => client.onChange(reload) }

/** One button for each application with open windows. */
export function WindowList() {
  const openWindows = useDesktopList(list)
  // This is a new array on each render, so effects that depend on it run each time and have to
  // find out for themselves whether a window is gone.
  const windows = openWindows.filter(({ caption }) => caption !== panelTitle)
  const [focusedId, setFocusedId] = useState<string>()
  useEffect(() => client.onFocusChange(setFocusedId), [])
  const { enter, leave, cancel } = useHoveredGroup(windows)

  // A left press does nothing for several windows, as it can't tell which is meant; the pictures
  // offer that choice.
  function press(event: MouseEvent<HTMLElement>, group: WindowGroup) {
    if (event.button === 0 && group.windows.length === 1) {
      cancel()
      client.toggleWindow(group.windows[0].id)
    }
    if (event.button === 2) {
      // The task bar would hide the menu again.
      event.stopPropagation()
      cancel()
      // A duration of 0 hides the pictures at once instead of after their grace, so they don't
      // stand beside the menu.
      windowMessageChannel.send(PanelMessage.closeDetail, { duration: 0 })
      showWindow(WindowKey.linuxContextMenu, menuOf(group, event.currentTarget.getBoundingClientRect().left))
    }
  }

  return (
    <div className={styles.windows}>
      {groupWindows(windows).map((group) => {
        const { application, windows: members } = group
        const isMerged = members.length > 1
        // The focus may lie on any window of the group, not just the first, which lends its
        // caption and icon.
        const isFocused = members.some(({ id }) => id === focusedId)
        return (
          <button
            key={application}
            type="button"
            className={joinClasses(styles.button, isFocused && styles.focused, isMerged && styles.merged)}
            title={members[0].caption}
            onMouseEnter={({ currentTarget }) => enter(group, currentTarget.getBoundingClientRect().left)}
            onMouseLeave={leave}
            onMouseUp={(event) => press(event, group)}
          >
            <LocalPicture path={members[0].iconPath} />
            <span className={joinClasses(styles.line, isMerged && styles.mergedLine)} />
          </button>
        )
      })}
    </div>
  )
}

/**
 * Reads actions and icon from the first window, which relies on groups never being empty. All ids
 * are passed, so that the closing entry covers the whole group. Without a y, placeMenu puts the
 * menu above the bottom edge; a button at 100 gives it an x of 124.
 */
function menuOf({ application, windows }: WindowGroup, buttonLeft: number): ContextMenuState {
  const [{ actions, iconPath }] = windows
  return {
    position: { x: buttonLeft + 24 },
    actions: menuActionsOf(actions, { iconPath, desktopFile: application }),
    windowIds: windows.map(({ id }) => id),
  }
}
