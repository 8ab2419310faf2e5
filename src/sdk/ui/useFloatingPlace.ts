import { useEffect, useRef, useState, type PointerEvent } from 'react'
import type { Point, Size } from '../kernel/base/PositionInfo'
import { SLIDE_HEIGHT, SLIDE_WIDTH } from '../kernel/constants/slideSize'
import { useService } from '../kernel/di/useService'
import { ISlideService } from '../kernel/ids/ISlideService'

interface PanelGestures {
  onPress?(): void
  /** A press that went nowhere, on a button of the panel too. */
  onTap(): void
  onDragStart?(): void
  onDragEnd?(): void
}

/** A panel that begins in the middle of the slide and follows a pressed pointer. Its buttons don't drag it. */
export function useFloatingPlace(size: Size, { onPress, onTap, onDragStart, onDragEnd }: PanelGestures) {
  const scale = useService(ISlideService).getScaleRatio()
  const [place, setPlace] = useState<Point>({
    x: (SLIDE_WIDTH * scale - size.width) / 2,
    y: (SLIDE_HEIGHT * scale - size.height) / 2,
  })
  const press = useRef<Point & { isDrag: boolean }>()
  const startDrag = useRef(onDragStart)
  useEffect(() => {
    startDrag.current = onDragStart
  })
  useEffect(() => {
    const move = ({ clientX, clientY }: globalThis.PointerEvent) => {
      const from = press.current
      if (!from) return
      const [dx, dy] = [clientX - from.x, clientY - from.y]
      if (!from.isDrag && Math.hypot(dx, dy) < 2) return
      if (!from.isDrag) startDrag.current?.()
      press.current = { x: clientX, y: clientY, isDrag: true }
      setPlace(({ x, y }) => ({ x: x + dx, y: y + dy }))
    }
    window.addEventListener('pointermove', move)
    return () => window.removeEventListener('pointermove', move)
  }, [])

  return {
    place,
    onPointerDown({ target, clientX, clientY }: PointerEvent) {
      onPress?.()
      if (!(target as Element).closest('button')) press.current = { x: clientX, y: clientY, isDrag: false }
    },
    onPointerUp() {
      const isTap = !press.current?.isDrag
      press.current = undefined
      if (isTap) onTap()
      else onDragEnd?.()
    },
  }
}
