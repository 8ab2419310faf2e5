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
  const element = useRef<HTMLSpanElement>(null)
  useEffect(() => () => clearTimeout(timer.current), [])
  function hide() {
    clearTimeout(timer.current)
    setPlace(undefined)
  }
  function show() {
    // The wall may have gone from under the pointer, which then never leaves the caption.
    if (!element.current?.matches(':hover')) return
    const { left, bottom } = element.current.getBoundingClientRect()
    setPlace({ left, top: bottom + gapPx })
  }
  useEffect(() => {
    if (!place) return
    const listening = new AbortController()
    const hideElsewhere = ({ target }: Event) => !element.current?.contains(target as Node) && hide()
    for (const name of ['pointermove', 'pointerdown', 'keydown']) {
      window.addEventListener(name, hideElsewhere, { capture: true, signal: listening.signal })
    }
    return () => listening.abort()
  }, [place])
  return (
    <span
      ref={element}
      {...caption}
      onMouseEnter={() => void (timer.current = setTimeout(show, restMs))}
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
