/*
 * Reads a position from mouse and touch events alike; of several fingers, the first in the list
 * counts.
 */
import type { Point } from '../base/PositionInfo'
import type { SyntheticEvent } from '../ids/IDOMEventListener'

type PointerInput = MouseEvent | TouchEvent

function pointerOf(event: PointerInput): MouseEvent | Touch {
  return ('touches' in event && event.touches[0]) || (event as MouseEvent)
}

/**
 * 12.34 becomes 12.3.
 */
const toTenth = (value: number) => Math.round(value * 10) / 10

/** In the window, to one decimal place. */
export function getEventPoint(event: PointerInput | SyntheticEvent): Point {
  // A synthetic event wraps the browser's own, and the touches are looked for in that one.
  const { clientX, clientY } = 'nativeEvent' in event ? pointerOf(event.nativeEvent) : pointerOf(event)
  return { x: toTenth(clientX), y: toTenth(clientY) }
}

/** In the page, scrolled or not. */
export function getEventPointPage(event: PointerInput): Point {
  const { pageX, pageY } = pointerOf(event)
  return { x: pageX, y: pageY }
}
