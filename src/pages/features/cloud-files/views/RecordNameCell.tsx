import type { MouseEvent, ReactNode } from 'react'
import { joinClasses } from '@pages/ui-kit'
import styles from './RecordNameCell.module.css'

interface RecordNameCellProps {
  /** The name. */
  left: ReactNode
  /** Tools, which show while the pointer is on the row. */
  right?: ReactNode
  onDoubleClick?: () => void
}

/** The first cell of a file's row. */
export function RecordNameCell({ left, right, onDoubleClick }: RecordNameCellProps) {
  function open(event: MouseEvent) {
    event.stopPropagation()
    onDoubleClick?.()
  }
  return (
    <div className={styles.cell}>
      <div className={styles.name} onDoubleClickCapture={open}>
        {left}
      </div>
      <div className={joinClasses(styles.tools, 'cell-tool')}>{right}</div>
    </div>
  )
}
