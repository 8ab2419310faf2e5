import type { Rect, Size } from '../types.ts'

const edgePx = 5
/** Where a scroll bar lies at the edge. It is not much wider than that, and pressed far more often. */
const edgeOfScrollBarPx = 2
const cornerPx = 16

const [near, far] = [`${edgeOfScrollBarPx}px`, `calc(100% - ${edgeOfScrollBarPx}px)`]
const rim = `polygon(evenodd, 0 0, 100% 0, 100% 100%, 0 100%, 0 0,
  ${near} ${near}, ${far} ${near}, ${far} ${far}, ${near} ${far}, ${near} ${near})`

/** -1 is the left or upper edge, 1 the right or lower one. */
interface Grip {
  x: -1 | 0 | 1
  y: -1 | 0 | 1
}

/** Lets the user pull a window without a frame to another size at its edges. It gets no smaller than `least`. */
export function addResizeEdges(least: Size, resize: (bounds: Rect) => void) {
  let pull: { grip: Grip; from: PointerEvent; bounds: Rect } | undefined
  /**
   * Over the whole page while the pointer is at an edge: what lies there, such as a scroll bar, would take the press. Only
   * its rim is there at other times, as nobody hears of a pointer over an embedded page.
   */
  let cover: HTMLElement | undefined
  let look = ''

  function show(grip: Grip | undefined) {
    if (isMaximized()) return cover?.remove()
    const wanted = grip ? `cursor: ${cursorOf(grip)}` : `clip-path: ${rim}`
    if (wanted === look && cover?.parentNode === document.documentElement) return
    cover ??= document.createElement('div')
    cover.style.cssText = `position: fixed; inset: 0; z-index: 2147483647; ${wanted}`
    document.documentElement.append(cover)
    look = wanted
  }
  for (const event of ['DOMContentLoaded', 'resize']) window.addEventListener(event, () => pull || show(undefined))

  const listen = (type: string, run: (event: PointerEvent) => void) =>
    window.addEventListener(type, (event) => run(event as PointerEvent), true)

  listen('pointermove', (event) => {
    if (!pull) return event.buttons || show(gripAt(event, cover))
    const { grip, from, bounds } = pull
    resize(pulled(bounds, grip, event.screenX - from.screenX, event.screenY - from.screenY, least))
  })
  listen('pointerdown', (event) => {
    const grip = event.target === cover && event.button === 0 && gripAt(event, cover)
    if (!grip) return
    // It is no press outside of an open menu, either.
    event.preventDefault()
    event.stopImmediatePropagation()
    cover!.setPointerCapture(event.pointerId)
    pull = { grip, from: event, bounds: { x: screenX, y: screenY, width: innerWidth, height: innerHeight } }
  })
  const stop = () => {
    if (pull) show(undefined)
    pull = undefined
  }
  for (const end of ['pointerup', 'pointercancel']) listen(end, stop)
  listen('pointerout', ({ relatedTarget }) => relatedTarget || pull || show(undefined))
}

const isMaximized = () => innerWidth >= screen.availWidth && innerHeight >= screen.availHeight - 2

function gripAt({ clientX, clientY }: PointerEvent, cover?: HTMLElement): Grip | undefined {
  if (isMaximized()) return undefined
  const side = (at: number, length: number, room: number) => (at < room ? -1 : at >= length - room ? 1 : 0)
  const gripWithin = (room: number): Grip => ({
    x: side(clientX, innerWidth, room),
    y: side(clientY, innerHeight, room),
  })
  let grip = gripWithin(edgePx)
  if ((grip.x || grip.y) && isOnScrollBar(clientX, clientY, cover)) grip = gripWithin(edgeOfScrollBarPx)
  if (!grip.x && !grip.y) return undefined
  return { x: grip.x || side(clientX, innerWidth, cornerPx), y: grip.y || side(clientY, innerHeight, cornerPx) }
}

function isOnScrollBar(x: number, y: number, cover?: HTMLElement) {
  const element = document.elementsFromPoint(x, y).find((each) => each !== cover)
  if (!element) return false
  const { left, top } = element.getBoundingClientRect()
  const { clientLeft, clientTop, clientWidth, clientHeight } = element
  return x >= left + clientLeft + clientWidth || y >= top + clientTop + clientHeight
}

const cursorOf = (grip: Grip) => `${['n', '', 's'][grip.y + 1]}${['w', '', 'e'][grip.x + 1]}-resize`

/** The edge that isn't held stays where it is. */
function pulled({ x, y, width, height }: Rect, grip: Grip, byX: number, byY: number, least: Size): Rect {
  const wide = Math.max(width + grip.x * byX, Math.min(width, least.width))
  const high = Math.max(height + grip.y * byY, Math.min(height, least.height))
  return {
    x: grip.x < 0 ? x + width - wide : x,
    y: grip.y < 0 ? y + height - high : y,
    width: wide,
    height: high,
  }
}
