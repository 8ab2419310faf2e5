import { bindEvents } from '../../../kernel/utils/bindEvents'
import { getEventPoint } from '../../../kernel/utils/eventPoints'
import type { Point } from '../../../kernel/base/PositionInfo'
import { watchPress, type PressWatch } from '../../../kernel/utils/watchPress'

interface Finger extends PressWatch {
  pressed: EventTarget
  at: Point
  isDragging: boolean
}

/**
 * Lets one finger drag in `node` as the mouse does: browsers make mouse events of a tap, but none of a drag. The stage
 * sees nothing of it. What `isFree` says no to keeps its touches.
 */
export function dragByFinger(node: HTMLElement, isFree: (pressed: EventTarget) => boolean): () => void {
  let finger: Finger | undefined
  const tell = (name: string, target: EventTarget, { x, y }: Point) =>
    target.dispatchEvent(
      new MouseEvent(name, { clientX: x, clientY: y, view: window, bubbles: true, cancelable: true }),
    )
  const below = ({ x, y }: Point) => document.elementFromPoint(x, y) ?? node

  const press = (event: TouchEvent) => {
    finger = undefined
    const at = getEventPoint(event)
    // The browser takes a finger beside a text for one on the text.
    const pressed = below(at)
    if (event.touches.length !== 1 || !isFree(pressed)) return
    event.stopPropagation()
    finger = { ...watchPress(event), pressed, at, isDragging: false }
  }
  const move = (event: TouchEvent) => {
    if (!finger || finger.isClick()) return
    event.preventDefault()
    event.stopPropagation()
    if (!finger.isDragging) tell('mousedown', finger.pressed, finger.at)
    finger.isDragging = true
    finger.at = getEventPoint(event)
    tell('mousemove', below(finger.at), finger.at)
  }
  const release = () => {
    const { isDragging, at } = finger ?? {}
    finger = undefined
    if (isDragging) tell('mouseup', below(at!), at!)
  }
  return bindEvents(node, {
    touchstart: { handler: press, options: { passive: true } },
    touchmove: { handler: move, options: { passive: false } },
    touchend: { handler: release },
    touchcancel: { handler: release },
  })
}
