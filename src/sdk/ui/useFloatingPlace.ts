import { clamp } from 'lodash-es'
import { useEffect, useRef, useState, type PointerEvent } from 'react'
import type { Point, Size } from '../kernel/base/PositionInfo'
import { updateBatcher } from '../kernel/container/updateBatcher'
import { useService } from '../kernel/di/useService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'

interface PanelGestures {
  onPress?(): void
  /** A press that went nowhere, on a button of the panel too. */
  onTap(): void
  onDragStart?(): void
  onDragEnd?(): void
}

/** As much of a panel stays on the slide, also when it gets smaller there, so that it can be fetched back. */
const REACH = 160

/** The bar of page tools at the bottom of the slide, with a gap. */
const TOOLS = 78

/** In pixels of the page. Slides may differ in form. */
function useSlideOnPage(): Size {
  const slideService = useService(ISlideService)
  const stageService = useService(IStageService)
  const [size, setSize] = useState(() => slideService.getScaleSize())
  useEffect(() => {
    const measure = () => setSize(slideService.getScaleSize())
    // The next slide gets its scale when it is drawn.
    const measureSoon = () => updateBatcher.push(measure)
    const subscriptions = [
      stageService.onSlideSwitch(measureSoon),
      slideService.onSlideSizeChange(measureSoon),
      slideService.onSlideZoomChange(measure),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [slideService, stageService])
  return size
}

/** A panel that begins in the middle of the slide, or above its tools, and follows a pressed pointer. Its buttons don't drag it. */
export function useFloatingPlace(size: Size, { onPress, onTap, onDragStart, onDragEnd }: PanelGestures) {
  const slide = useSlideOnPage()
  const [place, setPlace] = useState<Point>({
    x: (slide.width - size.width) / 2,
    y: Math.max(0, Math.min((slide.height - size.height) / 2, slide.height - TOOLS - size.height)),
  })
  const press = useRef<Point & { isDrag: boolean }>()
  const keepInReach = ({ x, y }: Point) => ({
    x: clamp(x, REACH - size.width, slide.width - REACH),
    y: clamp(y, 0, slide.height - REACH),
  })
  const latest = useRef({ onDragStart, onDragEnd, keepInReach })
  useEffect(() => {
    latest.current = { onDragStart, onDragEnd, keepInReach }
  })
  useEffect(() => {
    // Wherever the pointer is let go. Taps are the panel's own.
    const endDrag = () => {
      const isDrag = press.current?.isDrag
      press.current = undefined
      if (!isDrag) return
      setPlace(latest.current.keepInReach)
      latest.current.onDragEnd?.()
    }
    const move = ({ clientX, clientY }: globalThis.PointerEvent) => {
      const from = press.current
      if (!from) return
      const [dx, dy] = [clientX - from.x, clientY - from.y]
      if (!from.isDrag && Math.hypot(dx, dy) < 2) return
      if (!from.isDrag) latest.current.onDragStart?.()
      press.current = { x: clientX, y: clientY, isDrag: true }
      setPlace(({ x, y }) => ({ x: x + dx, y: y + dy }))
    }
    const listening = new AbortController()
    const { signal } = listening
    window.addEventListener('pointermove', move, { signal })
    for (const end of ['pointerup', 'pointercancel']) window.addEventListener(end, endDrag, { signal })
    return () => listening.abort()
  }, [])

  return {
    place: keepInReach(place),
    onPointerDown({ target, currentTarget, pointerId, clientX, clientY }: PointerEvent) {
      onPress?.()
      if ((target as Element).closest('button')) return
      press.current = { x: clientX, y: clientY, isDrag: false }
      // Outside of the window, too, its moves and its release are heard.
      currentTarget.setPointerCapture(pointerId)
    },
    onPointerUp() {
      if (!press.current?.isDrag) onTap()
    },
  }
}
