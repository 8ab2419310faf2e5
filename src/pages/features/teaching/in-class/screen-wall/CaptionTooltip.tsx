import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import styles from './CaptionTooltip.module.css'

const restMs = 500
const gapPx = 7

interface CaptionTooltipProps {
  title: string
  className: string
  style: CSSProperties
  children: ReactNode
}

/** A caption that says more when the pointer rests on it. A wall has so many that they must cost nothing until then. */
export function CaptionTooltip({ title, children, ...caption }: CaptionTooltipProps) {
  const [place, setPlace] = useState<CSSProperties>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  function hide() {
    clearTimeout(timer.current)
    setPlace(undefined)
  }
  return (
    <span
      {...caption}
      onMouseEnter={({ currentTarget }) => {
        timer.current = setTimeout(() => {
          const { left, bottom } = currentTarget.getBoundingClientRect()
          setPlace({ left, top: bottom + gapPx })
        }, restMs)
      }}
      onMouseLeave={hide}
      onPointerDown={hide}
    >
      {children}
      {place &&
        title.trim() &&
        createPortal(
          <span role="tooltip" className={styles.tooltip} style={place}>
            {title}
          </span>,
          document.body,
        )}
    </span>
  )
}
