/*
 * Draws a heading with a tool and an arrow, and shows the entries below it while the group is
 * open.
 */
import { type ReactElement, type ReactNode, useState } from 'react'
import { joinClasses, ToolIcon } from '@pages/ui-kit'
import styles from './FileSideBar.module.css'

interface FileSubMenuProps {
  title: string
  icon: ReactElement
  /** Stands beside the arrow. */
  tool: ReactNode
  children: ReactNode
}

/** A group of entries that opens and closes with its title. */
export function FileSubMenu({ title, icon, tool, children }: FileSubMenuProps) {
  // Open at first. Closing unmounts the children, so any state they hold is lost.
  const [isOpen, setOpen] = useState(true)
  // The arrow button has no handler of its own; its click bubbles to the heading, which calls
  // this. A tool has to stop its click to avoid folding the group.
  const toggle = () => setOpen(!isOpen)
  return (
    <>
      <div className={styles.entry} onClick={toggle}>
        <span className={styles.icon}>{icon}</span>
        <span className={styles.title}>{title}</span>
        {tool}
        <button type="button" className={styles.arrow} title={isOpen ? '收起' : '展开'} aria-expanded={isOpen}>
          <ToolIcon name="caret-down" className={joinClasses(!isOpen && styles.closed)} />
        </button>
      </div>
      {isOpen && children}
    </>
  )
}
