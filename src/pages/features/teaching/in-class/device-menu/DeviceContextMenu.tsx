import { type CSSProperties, type MouseEvent, type ReactNode, useEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import type { Point } from '@pages/classroom'
import type { DeviceMenuItem } from '@pages/features/teaching/devices'
import { joinClasses, ToolIcon } from '@pages/ui-kit'
import styles from './DeviceContextMenu.module.css'
import { menuPlace, submenuTop } from './menuPlace'

export interface DeviceContextMenuProps {
  /** A hook, used while the menu is open: the entries as they are now. */
  useItems: () => DeviceMenuItem[]
  /** Asked when the menu is about to open; true lets it wait until what was changed for it is there. */
  onChange?: (event: MouseEvent) => boolean
  /** An entry was chosen. */
  onItemClick?: (item: DeviceMenuItem) => void
  className?: string
  children: ReactNode
}

const openDelayMs = 100
/** Long enough for the mouse to cross other entries on its way into the submenu. */
const followMouseMs = 200

/** Opens a menu with a right click on its content. */
export function DeviceContextMenu({ useItems, onChange, onItemClick, className, children }: DeviceContextMenuProps) {
  const [pointer, setPointer] = useState<Point>()
  const panel = useRef<HTMLDivElement>(null)
  const opening = useRef<ReturnType<typeof setTimeout>>(undefined)

  useEffect(() => {
    function close() {
      clearTimeout(opening.current)
      setPointer(undefined)
    }
    const closeByPress = ({ target }: PointerEvent) => panel.current?.contains(target as Node) || close()
    const closeByKey = ({ key }: KeyboardEvent) => key === 'Escape' && close()
    window.addEventListener('pointerdown', closeByPress, true)
    window.addEventListener('keydown', closeByKey)
    return () => {
      clearTimeout(opening.current)
      window.removeEventListener('pointerdown', closeByPress, true)
      window.removeEventListener('keydown', closeByKey)
    }
  }, [])

  function open(event: MouseEvent) {
    event.preventDefault()
    const place = { x: event.clientX, y: event.clientY }
    if (!onChange?.(event)) return setPointer(place)
    opening.current = setTimeout(() => setPointer(place), openDelayMs)
  }

  function choose(item: DeviceMenuItem) {
    setPointer(undefined)
    item.onClick?.()
    onItemClick?.(item)
  }

  return (
    <div className={className} onContextMenu={open}>
      {children}
      {pointer &&
        createPortal(
          <div ref={panel}>
            <OpenMenu pointer={pointer} useItems={useItems} choose={choose} />
          </div>,
          document.body,
        )}
    </div>
  )
}

function ignoreRightClick(event: MouseEvent) {
  event.preventDefault()
  event.stopPropagation()
}

interface OpenMenuProps extends Pick<DeviceContextMenuProps, 'useItems'> {
  pointer: Point
  choose: (item: DeviceMenuItem) => void
}

function OpenMenu({ pointer, useItems, choose }: OpenMenuProps) {
  const items = useItems()
  const { openKey, press, follow } = useOpenSubmenu()
  const parentIndex = items.findIndex(({ key, children }) => key === openKey && children)
  const submenu = items[parentIndex]?.children ?? []
  const size = { width: window.innerWidth, height: window.innerHeight }
  const place = menuPlace(pointer, items.length, submenu.length, size)
  return (
    <div className={styles.menus} style={place} onContextMenu={ignoreRightClick}>
      <Panel
        items={items}
        openKey={openKey}
        choose={(item) => (item.children ? press(item.key) : choose(item))}
        onHover={follow}
      />
      {submenu.length > 0 && (
        <Panel
          items={submenu}
          choose={choose}
          style={{ marginTop: submenu.length > items.length ? 0 : submenuTop(parentIndex, submenu.length) }}
        />
      )}
    </div>
  )
}

/** A submenu opens when the mouse rests on its entry, or at once by a press; another press closes it. */
function useOpenSubmenu() {
  const [open, setOpen] = useState<{ key: string; isPressed: boolean }>()
  const following = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(following.current), [])
  return {
    openKey: open?.key,
    press(key: string) {
      clearTimeout(following.current)
      setOpen(open?.isPressed && open.key === key ? undefined : { key, isPressed: true })
    },
    /** Without an entry the mouse has left the menu, perhaps for the submenu. */
    follow(entry?: DeviceMenuItem) {
      clearTimeout(following.current)
      if (!entry || entry.key === open?.key) return
      const next = entry.children && { key: entry.key, isPressed: false }
      following.current = setTimeout(() => setOpen(next), followMouseMs)
    },
  }
}

interface PanelProps {
  items: DeviceMenuItem[]
  openKey?: string
  choose: (item: DeviceMenuItem) => void
  onHover?: (entry?: DeviceMenuItem) => void
  style?: CSSProperties
}

const Panel = ({ items, openKey, choose, onHover, style }: PanelProps) => (
  <div className={styles.panel} role="menu" style={style}>
    {items.map((item) => (
      <button
        key={item.key}
        type="button"
        role="menuitem"
        disabled={item.disabled}
        className={joinClasses(styles.entry, item.key === openKey && styles.open)}
        onClick={() => choose(item)}
        onMouseEnter={() => onHover?.(item)}
        onMouseLeave={() => onHover?.()}
      >
        <span className={styles.label}>{item.label}</span>
        {item.children && <ToolIcon name="caret-right" fontSize={14} />}
      </button>
    ))}
  </div>
)
