/** Browsers tell of a pinch on a trackpad as of a turned wheel with the control key. */
export function isMacChromeTwoFingerZoom(event: WheelEvent): boolean {
  const { wheelDeltaX, wheelDeltaY } = event as WheelEvent & { wheelDeltaX: number; wheelDeltaY: number }
  return wheelDeltaX === 0 && wheelDeltaY % 120 === 0 && event.deltaY % 40 !== 0 && event.ctrlKey
}
