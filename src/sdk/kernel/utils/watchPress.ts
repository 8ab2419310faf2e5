import { checkTouchEvent } from './touchEvents'
import { getEventPoint } from './eventPoints'

/** In pixels of the screen. A hand that clicks may tremble; from here on, the pointer drags. */
const CLICK_RANGE = 5

/** What is written on by hand may leave the hand more room, with how far a click may reach. */
const ownRange = ({ target }: Press) =>
  Number((target as Partial<Element> | null)?.closest?.('[data-click-range]')?.getAttribute('data-click-range'))

export interface PressWatch {
  /** False for good once the pointer has left the place of the press, also when it ends there again. */
  isClick(): boolean
}

type Press = MouseEvent | TouchEvent

const moves = ['mousemove', 'touchmove']
const ends = ['mouseup', 'touchend', 'touchcancel']

/** Tells clicks from drags, of mouse and finger alike. Watches from the press to its release. */
export function watchPress(press: Press): PressWatch {
  const start = getEventPoint(press)
  const range = ownRange(press)
  let isClick = true
  const page = press.view ?? window
  const watching = new AbortController()
  const options = { capture: true, passive: true, signal: watching.signal }
  const follow = (event: Event) => {
    const { x, y } = getEventPoint(event as Press)
    const distance = Math.hypot(x - start.x, y - start.y)
    isClick &&= distance < CLICK_RANGE || distance <= range
  }
  for (const name of moves) page.addEventListener(name, follow, options)
  for (const name of ends) page.addEventListener(name, () => watching.abort(), options)
  return { isClick: () => isClick }
}

/** After a tap the browser sends the events of a mouse too, though the tap was a press already. */
export function isMadeOfTouch(event: Press): boolean {
  const { sourceCapabilities } = event as { sourceCapabilities?: { firesTouchEvents: boolean } }
  return !checkTouchEvent(event) && sourceCapabilities?.firesTouchEvents === true
}
