import { cdp } from 'vitest/browser'
import { settled } from '../../../tools/settled'
import type { Point } from '../kernel/base/PositionInfo'

type Modifier = 'alt' | 'control' | 'meta' | 'shift'

interface PointerOptions {
  button?: 'left' | 'right'
  holding?: Modifier
  /** Which click of several in a row it belongs to. */
  clickCount?: number
}

const modifierBits: Record<Modifier, number> = { alt: 1, control: 2, meta: 4, shift: 8 }

/** Tests run in a frame of the page, which may be drawn smaller than it is. */
function inTopPage({ x, y }: Point): Point {
  const frame = window.frameElement
  if (!frame) return { x, y }
  const { left, top, width } = frame.getBoundingClientRect()
  const scale = width / window.innerWidth
  return { x: left + x * scale, y: top + y * scale }
}

/** The real mouse, in pixels of the tested page. */
export const pointer = {
  async press(point: Point, options?: PointerOptions) {
    const isFollowUp = (options?.clickCount ?? 1) > 1
    if (!isFollowUp) await settled()
    await send('mousePressed', point, options)
  },
  release: (point: Point, options?: PointerOptions) => send('mouseReleased', point, options),
  /** With a button held. */
  drag: (point: Point, options?: PointerOptions) => send('mouseMoved', point, options),
  hover: (point: Point) => send('mouseMoved', point),

  async click(point: Point, options?: PointerOptions) {
    await pointer.press(point, options)
    await pointer.release(point, options)
  },

  async doubleClick(point: Point) {
    await pointer.click(point)
    await pointer.click(point, { clickCount: 2 })
  },

  /** Presses at the first point, passes all others and lets go at the last. */
  async dragAlong([start, ...points]: Point[], options?: PointerOptions) {
    await pointer.press(start, options)
    for (const point of points) await pointer.drag(point, options)
    await pointer.release(points.at(-1)!, options)
  },
}

interface Contact extends Point {
  id?: number
  radius?: number
}

/** Real fingers on the screen: all of them each time, or the ones that are left after a "touchEnd". */
export function touch(type: 'touchStart' | 'touchMove' | 'touchEnd', ...contacts: Contact[]) {
  const touchPoints = contacts.map(({ id = 0, radius = 1, ...point }) => ({
    id,
    radiusX: radius,
    radiusY: radius,
    ...inTopPage(point),
  }))
  return cdp().send('Input.dispatchTouchEvent', { type, touchPoints })
}

/** A real finger. The browser adds the mouse events that it makes of a tap. */
export async function tap(point: Point) {
  await cdp().send('Emulation.setTouchEmulationEnabled', { enabled: true })
  await touch('touchStart', point)
  const clicked = new Promise((resolve) => window.addEventListener('click', resolve, { once: true, capture: true }))
  await touch('touchEnd')
  await clicked
  await cdp().send('Emulation.setTouchEmulationEnabled', { enabled: false })
}

const buttonBits = { left: 1, right: 2 }

async function send(
  type: 'mousePressed' | 'mouseReleased' | 'mouseMoved',
  point: Point,
  { button, holding, clickCount = 1 }: PointerOptions = {},
) {
  const pressed = button ?? 'left'
  await cdp().send('Input.dispatchMouseEvent', {
    type,
    ...inTopPage(point),
    button: pressed,
    buttons: type === 'mouseReleased' ? 0 : buttonBits[pressed],
    clickCount: type === 'mouseMoved' ? 0 : clickCount,
    modifiers: holding ? modifierBits[holding] : 0,
  })
}
