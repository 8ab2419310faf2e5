import type { DragEvent, ReactNode } from 'react'
import { joinClasses, ToolIcon } from '@pages/ui-kit'
import styles from './ImportArea.module.css'

interface ImportAreaProps {
  /** With both, files are picked or dropped here. */
  onClick?: () => void
  onDrop?: (event: DragEvent) => void
  isBusy?: boolean
  children: ReactNode
}

/** Where a Word file is handed over and read. */
export const ImportArea = ({ onClick, onDrop, isBusy, children }: ImportAreaProps) => (
  <div
    className={joinClasses(styles.area, onClick && styles.open)}
    onClick={onClick}
    onDragOver={onDrop && ((event) => event.preventDefault())}
    onDrop={onDrop}
  >
    <span className={joinClasses(styles.picture, isBusy && styles.busy)}>
      <ToolIcon name={onDrop ? 'upload-simple' : 'file-text'} />
    </span>
    {children}
  </div>
)
