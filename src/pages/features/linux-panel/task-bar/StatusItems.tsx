/*
 * Draws the desktop's status items as buttons and hands presses on them back to the desktop by the
 * item's id. The list is read again at each change the desktop reports, and the ids in hiddenIds
 * are left out when drawing.
 */
import { linuxPanelClients } from '@pages/channels'
import { joinClasses } from '@pages/ui-kit'
import { LocalPicture } from '../LocalPicture'
import { useDesktopList } from '../useDesktopList'
import styles from './TaskBar.module.css'

const { notifier } = linuxPanelClients
/**
 * Stays outside the component so that useDesktopList sees the same functions on each render and
 * subscribes once.
 */
const list = { load: () => notifier.listItems(), onChange: (reload: () => void) => notifier.onChange(reload) }

/** The panel has no use for these items of the desktop. */
const hiddenIds = ['ukui-search', 'ukui-sidebar', 'ukui-volume-control-applet-qt', 'kylin-nm']

export function StatusItems() {
  const items = useDesktopList(list).filter(({ id }) => !hiddenIds.includes(id))
  return (
    <div className={styles.statusItems}>
      {items.map((item) => (
        <button
          key={item.id}
          type="button"
          className={joinClasses(styles.button, styles.statusItem)}
          title={item.tooltip}
          onMouseUp={({ button, clientX }) => {
            // The left button activates the item; the right one asks for its menu and passes the
            // pointer's x along.
            if (button === 0) notifier.activate(item.id, 0, 0)
            if (button === 2) notifier.contextMenu(item.id, clientX, 0)
          }}
          onDoubleClick={() => notifier.secondaryActivate(item.id, 0, 0)}
        >
          <LocalPicture path={item.iconPath} record={item} />
        </button>
      ))}
    </div>
  )
}
