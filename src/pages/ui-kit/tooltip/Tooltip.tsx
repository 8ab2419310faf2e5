import { useEffect, useRef, useState, type CSSProperties, type ReactElement, type ReactNode } from 'react'
import { createPortal } from 'react-dom'
import { joinClasses } from '../joinClasses'
import styles from './Tooltip.module.css'

type Placement = 'top' | 'bottom' | 'bottomRight' | 'left' | 'right'

export interface TooltipProps {
  title: ReactNode
  placement?: Placement
  trigger?: 'hover' | 'click'
  /** At most so wide. */
  width?: CSSProperties['maxWidth']
  style?: CSSProperties
  children: ReactElement
}

/** Time to cross the gap between the child and its tooltip. */
const leaveMs = 70
const gapPx = 12

function placeBeside({ x, y, width, height }: DOMRect, placement: Placement): CSSProperties {
  if (placement === 'top') return { left: x + width / 2, top: y - gapPx }
  if (placement === 'bottom') return { left: x + width / 2, top: y + height + gapPx }
  if (placement === 'left') return { left: x - gapPx, top: y + height / 2 }
  if (placement === 'right') return { left: x + width + gapPx, top: y + height / 2 }
  // Its arrow points at the middle of the child, one child's width from the tooltip's left edge.
  return { left: x - width / 2, top: y + height + gapPx, '--arrow-left': `${width}px` } as CSSProperties
}

export function Tooltip({ title, placement = 'top', trigger = 'hover', width, style, children }: TooltipProps) {
  const [place, setPlace] = useState<CSSProperties>()
  const wrapper = useRef<HTMLSpanElement>(null)
  const tooltip = useRef<HTMLDivElement>(null)
  const leaving = useRef<ReturnType<typeof setTimeout>>(undefined)

  function show() {
    clearTimeout(leaving.current)
    const child = wrapper.current?.firstElementChild
    if (child) setPlace(placeBeside(child.getBoundingClientRect(), placement))
  }
  const hide = () => setPlace(undefined)
  const hideSoon = () => (leaving.current = setTimeout(hide, leaveMs))
  useEffect(() => () => clearTimeout(leaving.current), [])

  const isShown = Boolean(place)
  useEffect(() => {
    if (trigger !== 'click' || !isShown) return
    const hideFromOutside = ({ target }: MouseEvent) => {
      const isInside = [wrapper, tooltip].some(({ current }) => current?.contains(target as Node))
      if (!isInside) hide()
    }
    document.addEventListener('click', hideFromOutside, true)
    return () => document.removeEventListener('click', hideFromOutside, true)
  }, [trigger, isShown])

  const hover = trigger === 'hover'
  return (
    <>
      <span
        ref={wrapper}
        className={styles.wrapper}
        onMouseEnter={hover ? show : undefined}
        onMouseLeave={hover ? hideSoon : undefined}
        onClickCapture={hover ? undefined : isShown ? hide : show}
      >
        {children}
      </span>
      {place &&
        createPortal(
          <div
            ref={tooltip}
            className={joinClasses(styles.tooltip, styles[placement])}
            style={{ ...place, maxWidth: width, ...style }}
            role="tooltip"
            onMouseEnter={hover ? () => clearTimeout(leaving.current) : undefined}
            onMouseLeave={hover ? hideSoon : undefined}
          >
            <span className={styles.arrow} />
            {title}
          </div>,
          document.body,
        )}
    </>
  )
}
