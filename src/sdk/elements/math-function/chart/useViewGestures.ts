import { useEffect, useLayoutEffect, useRef, type PointerEvent, type RefObject } from 'react'
import { functionPlotConstants } from '../functionPlotConstants'
import { movePlotView, zoomPlotView, type PlotView } from './plotView'

/** Wheels turn in small steps, and a zoom level is a large one. */
const WHEEL_DELTA_PER_LEVEL = 100

interface ViewGestures {
  view: PlotView
  change(view: PlotView): void
  isEnabled: boolean
}

/** Moves the view by dragging and zooms it with the wheel. Gives the handlers for the box of the plot. */
export function useViewGestures(box: RefObject<HTMLElement>, { view, change, isEnabled }: ViewGestures) {
  const drag = useRef<{ view: PlotView; x: number; y: number }>()

  const latest = useRef({ view, change })
  useLayoutEffect(() => {
    latest.current = { view, change }
  })
  useEffect(() => {
    if (!isEnabled) return undefined
    const node = box.current!
    let turned = 0
    const onWheel = (event: WheelEvent) => {
      // With a modifier key the wheel zooms the slide.
      if (event.ctrlKey || event.metaKey) return
      event.preventDefault()
      event.stopPropagation()
      turned += event.deltaY
      if (Math.abs(turned) < WHEEL_DELTA_PER_LEVEL) return
      const direction = turned > 0 ? 'out' : 'in'
      turned = 0
      const { left, top, size } = axesBox(node)
      const centre = { x: (event.clientX - left) / size, y: (event.clientY - top) / size }
      latest.current.change(zoomPlotView(latest.current.view, direction, centre))
    }
    node.addEventListener('wheel', onWheel, { passive: false })
    return () => node.removeEventListener('wheel', onWheel)
  }, [box, isEnabled])

  if (!isEnabled) return {}
  return {
    onPointerDown({ isPrimary, button, pointerId, clientX, clientY }: PointerEvent) {
      if (!isPrimary || button !== 0) return
      box.current!.setPointerCapture(pointerId)
      drag.current = { view, x: clientX, y: clientY }
    },
    onPointerMove({ clientX, clientY }: PointerEvent) {
      const start = drag.current
      if (!start) return
      const perPixel = (start.view.x.end - start.view.x.start) / axesBox(box.current!).size
      change(movePlotView(start.view, (start.x - clientX) * perPixel, (clientY - start.y) * perPixel))
    },
    onPointerUp: () => void (drag.current = undefined),
    onPointerCancel: () => void (drag.current = undefined),
  }
}

/** Where the axes are in the window. The plot may be drawn larger or smaller than it is laid out. */
function axesBox(node: HTMLElement) {
  const { left, top, width } = node.getBoundingClientRect()
  const { margin } = functionPlotConstants
  const scale = width / node.offsetWidth
  return {
    left: left + margin.left * scale,
    top: top + margin.top * scale,
    size: width - (margin.left + margin.right) * scale,
  }
}
