/*
 * Turns wheel movement, trackpad pinches and two-finger pinches on the stage's node into single
 * zoom steps. The effect picks one set of listeners by platform, fingers on mobile and wheel
 * elsewhere, and returns their clean-up, so the old listeners come off before a change of
 * `isEnabled` or of a service puts on new ones. Both sets only decide on a direction; `nextZoom`
 * works out the new value from the slide service's current zoom.
 */
import { useEffect } from 'react'
import { useService } from '../../../kernel/di/useService'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { isMacChromeTwoFingerZoom } from '../../../kernel/utils/isMacChromeTwoFingerZoom'
import { os } from '../../../kernel/utils/os'
import { nextZoom } from './zoom'

const LEAST_WHEEL_DELTA = 0.2
const LEAST_WHEEL_DELTA_WITH_COMMAND = 4
const LEAST_PINCH_DISTANCE_PX = 65
const GESTURE_END_MS = 50

/** Safari's event of a trackpad pinch. */
type GestureEvent = UIEvent & { scale: number }

/** Zooms the slides by wheel, trackpad and fingers anywhere on the stage. */
export function useZoomGestures(isEnabled: boolean) {
  const stageService = useService(IStageService)
  const slideService = useService(ISlideService)
  const selectionService = useService(ISelectionService)

  useEffect(() => {
    const node = stageService.getStageRef()
    if (!node || !isEnabled) return
    const zoom = (direction: 'in' | 'out') => {
      slideService.setSlideZoom(nextZoom(slideService.getSlideZoom(), direction))
    }
    return os.isMobile ? followFingers(node, slideService, selectionService, zoom) : followWheel(node, zoom)
  }, [isEnabled, stageService, slideService, selectionService])
}

type Zoom = (direction: 'in' | 'out') => void

function followWheel(node: HTMLElement, zoom: Zoom) {
  const onWheel = (event: WheelEvent) => {
    const leastDelta = leastZoomDelta(event)
    if (leastDelta === undefined) return
    // Prevented even when the delta is too small for a step, since the browser would otherwise
    // answer the gesture by zooming the page.
    event.preventDefault()
    event.stopPropagation()
    if (Math.abs(event.deltaY) > leastDelta) zoom(event.deltaY < 0 ? 'in' : 'out')
  }

  // The scale of a gesture counts from 1 at its start, so each event is compared with the one
  // before: 1.1, 1.2, 1.15 give in, in, out. After GESTURE_END_MS without an event it returns to 1
  // for the next gesture.
  let lastScale = 1
  let gestureEnd: ReturnType<typeof setTimeout>
  const onGestureChange = (event: Event) => {
    const { scale } = event as GestureEvent
    const change = lastScale === 0 ? 0 : scale - lastScale
    lastScale = scale
    clearTimeout(gestureEnd)
    gestureEnd = setTimeout(() => (lastScale = 1), GESTURE_END_MS)
    if (change !== 0) zoom(change > 0 ? 'in' : 'out')
  }

  // Not passive, or `preventDefault` in `onWheel` would have no effect.
  node.addEventListener('wheel', onWheel, { passive: false })
  node.addEventListener('gesturechange', onGestureChange)
  return () => {
    clearTimeout(gestureEnd)
    node.removeEventListener('wheel', onWheel)
    node.removeEventListener('gesturechange', onGestureChange)
  }
}

/** Undefined for a wheel event that scrolls. */
function leastZoomDelta(event: WheelEvent): number | undefined {
  if (os.isMac) {
    // Asked before the command key, so a pinch keeps the low threshold even while that key is
    // down.
    if (isMacChromeTwoFingerZoom(event)) return LEAST_WHEEL_DELTA
    return event.metaKey ? LEAST_WHEEL_DELTA_WITH_COMMAND : undefined
  }
  return (os.isWindows || os.isLinux) && event.ctrlKey ? LEAST_WHEEL_DELTA : undefined
}

function followFingers(
  node: HTMLElement,
  slideService: ISlideService,
  selectionService: ISelectionService,
  zoom: Zoom,
) {
  let start: { ratio: number; selectedIds: string[] } | undefined
  let lastDistance = 0
  let isPinch = false

  const onTouchStart = (event: TouchEvent) => {
    if (event.touches.length !== 2) return
    event.stopPropagation()
    event.preventDefault()
    start = { ratio: slideService.getScaleRatio(), selectedIds: selectionService.getSelectedElementIds() }
  }
  const onTouchMove = (event: TouchEvent) => {
    if (event.touches.length !== 2) return
    event.preventDefault()
    const [one, other] = event.touches
    const distance = Math.hypot(one.clientX - other.clientX, one.clientY - other.clientY)
    // The first move of a pinch finds 0 here and only records its distance. Fingers too close
    // together don't zoom either, but their distance still counts for the next move.
    if (lastDistance > 0 && distance > LEAST_PINCH_DISTANCE_PX) {
      isPinch = true
      if (distance !== lastDistance) {
        zoom(distance > lastDistance ? 'in' : 'out')
        // The selection stays empty during the pinch; `onTouchEnd` puts back the ids that
        // `onTouchStart` noted.
        selectionService.setSelectedElementIds([])
      }
    }
    lastDistance = distance
  }
  const onTouchEnd = (event: TouchEvent) => {
    // Reset whichever finger lifts, so that the next pair isn't measured against this one's
    // distance.
    lastDistance = 0
    if (event.touches.length >= 2 || !isPinch || !start) return
    slideService.touchSlideRatioChanged.fire(slideService.getScaleRatio() > start.ratio)
    selectionService.setSelectedElementIds(start.selectedIds)
    isPinch = false
    start = undefined
  }

  // A listener is only removed with the same capture flag it was added with, hence one object for
  // both.
  const options = { capture: true, passive: false }
  node.addEventListener('touchstart', onTouchStart, options)
  node.addEventListener('touchmove', onTouchMove, options)
  node.addEventListener('touchend', onTouchEnd, options)
  return () => {
    node.removeEventListener('touchstart', onTouchStart, options)
    node.removeEventListener('touchmove', onTouchMove, options)
    node.removeEventListener('touchend', onTouchEnd, options)
  }
}
