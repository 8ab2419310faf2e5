import { type CSSProperties, useEffect, useLayoutEffect, useRef, useState } from 'react'
import type { Breadcrumb } from '@pages/files'
import { EllipsisText, joinClasses, ToolIcon } from '@pages/ui-kit'
import styles from './FileBreadcrumb.module.css'

interface FileBreadcrumbProps {
  /** From the root to the open folder. */
  items: Breadcrumb[]
  /** A way that is too long for its row shows its ends only. */
  ellipsis?: boolean
  onItemClick?: (item: Breadcrumb) => void
  className?: string
  style?: CSSProperties
}

export function FileBreadcrumb({ items, ellipsis, onItemClick, className, style }: FileBreadcrumbProps) {
  const { row, isCollapsed } = useCollapse(items, ellipsis)
  // The dots lead to the folder above the open one.
  const shown = isCollapsed ? [items[0], { label: '...', key: items.at(-2)!.key }, items.at(-1)!] : items
  return (
    <div ref={row} className={joinClasses(styles.row, ellipsis && styles.clipped, className)} style={style}>
      {shown.map((item, index) =>
        index === shown.length - 1 ? (
          <EllipsisText key={item.key} ellipsis text={item.label} className={styles.label} />
        ) : (
          <span key={item.key} className={styles.step}>
            <button type="button" className={styles.folder} onClick={() => onItemClick?.(item)}>
              <EllipsisText ellipsis text={item.label} className={styles.label} />
            </button>
            <ToolIcon name="caret-right" className={styles.separator} />
          </span>
        ),
      )}
    </div>
  )
}

/** Measures the whole way anew whenever it, or the room for it, changes. */
function useCollapse(items: Breadcrumb[], ellipsis = false) {
  const row = useRef<HTMLDivElement>(null)
  const [collapsed, setCollapsed] = useState<{ items?: Breadcrumb[] }>({})
  const isCollapsed = ellipsis && items.length > 2 && collapsed.items === items

  useLayoutEffect(() => {
    if (!ellipsis || isCollapsed || items.length < 3 || !row.current) return
    const { scrollWidth, clientWidth } = row.current
    // Measured before it is painted, so that the long way is never seen.
    // eslint-disable-next-line react/set-state-in-effect
    if (scrollWidth > clientWidth) setCollapsed({ items })
  }, [items, ellipsis, isCollapsed, collapsed])

  useEffect(() => {
    const room = row.current?.parentElement
    if (!room) return
    // It has no width while another page is open.
    const observer = new ResizeObserver(() => room.clientWidth > 0 && setCollapsed({}))
    observer.observe(room)
    return () => observer.disconnect()
  }, [])
  return { row, isCollapsed }
}
