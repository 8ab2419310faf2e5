import { os } from './os'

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

/** Browsers tell of a pinch on a trackpad as of a turned wheel with the control key. */
export function isMacChromeTwoFingerZoom(event: WheelEvent): boolean {
  const { wheelDeltaX, wheelDeltaY } = event as WheelEvent & { wheelDeltaX: number; wheelDeltaY: number }
  return wheelDeltaX === 0 && wheelDeltaY % 120 === 0 && event.deltaY % 40 !== 0 && event.ctrlKey
}
