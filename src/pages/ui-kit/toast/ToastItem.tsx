import { useEffect, useState, type CSSProperties, type ReactNode } from 'react'
import { joinClasses } from '../joinClasses'
import styles from './Toast.module.css'

interface ToastItemProps {
  msg: ReactNode
  top?: number | string
  left?: number | string
  /** Milliseconds until it fades. 0 and less: it stays. */
  duration?: number
  className?: string
  /** It has faded away. */
  onGone: () => void
}

/** As long as the stylesheet's fade. */
const fadeMs = 300

const length = (value: number | string | undefined, otherwise: string) =>
  typeof value === 'number' ? `${value}px` : value || otherwise

export function ToastItem({ msg, top, left, duration = 3000, className, onGone }: ToastItemProps) {
  const [isFading, setFading] = useState(false)
  useEffect(() => {
    if (!(duration > 0)) return
    const fade = setTimeout(() => setFading(true), duration)
    const end = setTimeout(onGone, duration + fadeMs)
    return () => {
      clearTimeout(fade)
      clearTimeout(end)
    }
  }, [duration, onGone])

  const place = { '--toast-top': length(top, '40px'), '--toast-left': length(left, '50%') } as CSSProperties
  return (
    <div className={joinClasses(styles.container, isFading && styles.fading, className)} style={place} role="status">
      {msg}
    </div>
  )
}
