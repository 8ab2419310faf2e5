/*
 * Turns a pointer drag into steps: each move reports the distance since the one before, so the
 * steps add up to the whole drag.
 */
import { useRef } from 'react'
import styles from './ResizeHandle.module.css'

/** Tells how many pixels it is dragged upward with each move. */
export function ResizeHandle({ onResize }: { onResize: (upPx: number) => void }) {
  const lastY = useRef<number>(undefined)
  return (
    <div
      className={styles.handle}
      onPointerDown={(event) => {
        // Capture keeps the moves coming when the pointer leaves the handle; its loss ends the
        // drag.
        event.currentTarget.setPointerCapture(event.pointerId)
        lastY.current = event.clientY
      }}
      onPointerMove={({ clientY }) => {
        if (lastY.current === undefined) return
        // From 300 to 290 gives 10, as clientY grows downward.
        onResize(lastY.current - clientY)
        lastY.current = clientY
      }}
      onLostPointerCapture={() => (lastY.current = undefined)}
    />
  )
}
