import type { CSSProperties, ReactNode } from 'react'
import { joinClasses } from '../joinClasses'
import styles from './EllipsisText.module.css'

export interface EllipsisTextProps {
  text?: string
  /** Shown in place of the text, which still gives the hover title. */
  textComponent?: ReactNode
  ellipsis?: boolean
  /** Lines before the text is cut. */
  line?: number
  /** Hover title; empty: the text. null: none. */
  title?: string | null
  className?: string
  style?: CSSProperties
}

export function EllipsisText({ text, textComponent, ellipsis, line = 1, title, className, style }: EllipsisTextProps) {
  const cut = ellipsis && (line > 1 ? styles.lines : styles.line)
  return (
    <span
      className={joinClasses(styles.text, cut, className)}
      style={{ ...(ellipsis && line > 1 && { WebkitLineClamp: line }), ...style }}
      title={ellipsis && title !== null ? title || text : undefined}
    >
      {textComponent ?? text}
    </span>
  )
}
