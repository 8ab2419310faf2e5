import { type PointerEvent as ReactPointerEvent, useEffect, useRef, useState } from 'react'

interface ImageViewState {
  /** Pixels from where the picture stands at first. */
  left: number
  top: number
  scale: number
}

const step = 0.1
/** A little more than the smallest scale, which adding up steps doesn't reach exactly. */
const lastScaleToShrink = 0.11

/** How a picture is zoomed and where it was dragged; kept while one picture follows another. */
export function useImageView() {
  const [view, setView] = useState<ImageViewState>({ left: 0, top: 0, scale: 1 })
  const [isDragged, setDragged] = useState(false)
  const stopDrag = useRef<() => void>(undefined)
  useEffect(() => () => stopDrag.current?.(), [])

  const zoomIn = () => setView((current) => ({ ...current, scale: current.scale + step }))
  const zoomOut = () =>
    setView((current) => (current.scale <= lastScaleToShrink ? current : { ...current, scale: current.scale - step }))

  function startDrag({ clientX, clientY }: ReactPointerEvent) {
    stopDrag.current?.()
    const { left, top } = view
    const follow = (event: PointerEvent) =>
      setView((current) => ({
        ...current,
        left: left + event.clientX - clientX,
        top: top + event.clientY - clientY,
      }))
    const stop = () => {
      document.removeEventListener('pointermove', follow)
      for (const end of ['pointerup', 'pointercancel']) document.removeEventListener(end, stop)
      document.body.style.cursor = 'default'
      setDragged(false)
    }
    document.addEventListener('pointermove', follow)
    for (const end of ['pointerup', 'pointercancel']) document.addEventListener(end, stop)
    document.body.style.cursor = 'grab'
    setDragged(true)
    stopDrag.current = stop
  }

  return { view, isDragged, zoomIn, zoomOut, startDrag }
}
