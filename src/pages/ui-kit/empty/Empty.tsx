import type { CSSProperties, ReactNode } from 'react'
import { joinClasses } from '../joinClasses'
import styles from './Empty.module.css'
import { EmptyImage } from './EmptyImage'
import { EmptyPicture } from './EmptyPicture'

export interface EmptyProps {
  image: EmptyImage | `${EmptyImage}`
  title?: ReactNode
  desc?: ReactNode
  size?: 'normal' | 'small'
  style?: CSSProperties
  /** Typically one button. */
  children?: ReactNode
}

/** Fills the place where nothing can be shown, and says why. */
export function Empty({ image, title, desc, size = 'normal', style, children }: EmptyProps) {
  return (
    <div className={styles.empty} style={style}>
      <EmptyPicture kind={image as EmptyImage} className={joinClasses(styles.picture, styles[size], image)} />
      {title && <div className={styles.title}>{title}</div>}
      {desc && <div className={styles.desc}>{desc}</div>}
      {children}
    </div>
  )
}
