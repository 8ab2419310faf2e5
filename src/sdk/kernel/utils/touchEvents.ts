import { os } from './os'

export { isMacChromeTwoFingerZoom } from './isMacChromeTwoFingerZoom'

/** Browsers on devices without touch don't know the type at all. */
export function checkTouchEvent(event: Event | null | undefined): event is TouchEvent {
  return typeof TouchEvent !== 'undefined' && event instanceof TouchEvent
}

export function isMobileTouchEvent(event: Event): event is TouchEvent {
  return os.isMobile && checkTouchEvent(event)
}

/** Two fingers: a pinch or a turn. */
export function isGestureChangeEvent(event: Event): boolean {
  return checkTouchEvent(event) && event.touches.length === 2
}
