import type { PointerEvent as ReactPointerEvent } from 'react'
import { useState } from 'react'
import { getBoardController } from '../controller'
import styles from './ClearBar.module.css'
import { Icon } from './Icon'

/** How far the handle goes, and how far it has to. */
const longestSlide = 79
const clearingSlide = 70

/** Clears the board when the handle is drawn to the end: nobody does that by accident. */
export function ClearBar() {
  const { offset, startSlide } = useSlide(() => void getBoardController().clear())
  return (
    <div className={styles.bar}>
      <span className={styles.text} style={{ opacity: 1 - offset / 80 }}>
        滑动清屏
      </span>
      <span className={styles.handle} style={{ transform: `translateX(${offset}px)` }} onPointerDown={startSlide}>
        <Icon name="next" />
      </span>
    </div>
  )
}

function useSlide(onEnd: () => void) {
  const [offset, setOffset] = useState(0)

  const startSlide = ({ pointerId, clientX, button }: ReactPointerEvent) => {
    if (button !== 0) return
    const sliding = new AbortController()
    let lastX = clientX
    let reached = 0
    const listen = (type: 'pointermove' | 'pointerup' | 'pointercancel', handle: (event: PointerEvent) => void) =>
      window.addEventListener(type, (event) => event.pointerId === pointerId && handle(event), {
        signal: sliding.signal,
      })

    listen('pointermove', (event) => {
      reached = Math.min(Math.max(reached + event.clientX - lastX, 0), longestSlide)
      lastX = event.clientX
      setOffset(reached)
    })
    const end = (isDone: boolean) => {
      sliding.abort()
      setOffset(0)
      if (isDone) onEnd()
    }
    listen('pointerup', () => end(reached >= clearingSlide))
    listen('pointercancel', () => end(false))
  }

  return { offset, startSlide }
}
