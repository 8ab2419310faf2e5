import { useRef, type MouseEvent } from 'react'
import { getPointDistance } from '../../../kernel/base/paperGeometry'

/** On the page, px. A pointer that moves further drags the map. */
const CLICK_RANGE = 5

/** Handlers for a click that doesn't end a drag. */
export function useStillClick(click: (event: MouseEvent) => void) {
  const pressed = useRef({ x: 0, y: 0 })
  const pointOf = ({ clientX: x, clientY: y }: MouseEvent) => ({ x, y })
  return {
    onMouseDown(event: MouseEvent) {
      pressed.current = pointOf(event)
    },
    onClick(event: MouseEvent) {
      if (getPointDistance(pressed.current, pointOf(event)) < CLICK_RANGE) click(event)
    },
  }
}
