import type { ReactElement, ReactNode } from 'react'
import { ChevronDownSmallIcon, joinClasses } from '@pages/ui-kit'
import { useFollowingState } from '@pages/ui-kit/useFollowingState'
import styles from './CollapseGroup.module.css'

interface CollapseGroupProps {
  title: ReactNode
  children: ReactNode
  defaultCollapse?: boolean
  /** When given, the group follows its owner. */
  collapse?: boolean
  onChange?: (collapse: boolean) => void
  iconDirection?: 'right' | 'left'
  icon?: ReactElement
}

export function CollapseGroup(props: CollapseGroupProps) {
  const { title, children, defaultCollapse = false, collapse, iconDirection = 'right' } = props
  const [isCollapsed, setCollapsed] = useFollowingState(collapse ?? defaultCollapse)

  function toggle() {
    props.onChange?.(!collapse)
    setCollapsed(!isCollapsed)
  }

  return (
    <section>
      <div
        className={joinClasses(styles.header, iconDirection === 'left' && styles.iconLeft)}
        role="button"
        tabIndex={0}
        aria-expanded={!isCollapsed}
        onClick={toggle}
        onKeyDown={({ key, target, currentTarget }) => key === 'Enter' && target === currentTarget && toggle()}
      >
        <div className={styles.title}>{title}</div>
        <span className={joinClasses(styles.icon, isCollapsed && styles.turned)}>
          {props.icon ?? <ChevronDownSmallIcon />}
        </span>
      </div>
      <div className={joinClasses(styles.content, isCollapsed && styles.collapsed)}>
        <div>{children}</div>
      </div>
    </section>
  )
}
