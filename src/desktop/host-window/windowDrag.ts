import { EventBus } from '@shared/registry'
import type { Insets } from '@shared/window-geometry'
import type { Point, Rect, Shell, ShellWindow } from '@shell/types'

const stepMs = 10
const buttonPollMs = 100

/** Every drag of a child window. */
export const windowDrag = new EventBus<{
  move_start: ShellWindow
  move: { window: ShellWindow; x: number; y: number }
  move_end: ShellWindow
}>()

export const dragMessage = (frameName: string) => `${frameName}-window-drag-open`

interface DragOptions {
  /** Distances to the edges of the screen that the window keeps. */
  margins?: Insets
  /** Where the release of the button may be missed, tells whether it is still held. */
  leftMouseIsPressed?: () => boolean
}

interface Drag {
  hasMoved: boolean
  poll?: NodeJS.Timeout
}

/** Lets the page of a window have it follow the cursor. */
export function applyDrag(
  { ipc, screen }: Shell,
  window: ShellWindow,
  frameName: string,
  { margins, leftMouseIsPressed }: DragOptions = {},
) {
  let drag: Drag | undefined

  async function start() {
    if (drag) return
    const own: Drag = (drag = { hasMoved: false })
    if (leftMouseIsPressed) own.poll = setInterval(() => leftMouseIsPressed() || stop(), buttonPollMs)

    const [origin, cursor] = await Promise.all([window.bounds(), screen.cursor()])
    const room = margins && within(screen.matching(origin).bounds, margins)
    let last: Point = origin
    while (drag === own) {
      const now = await screen.cursor()
      const moved = { ...origin, x: origin.x + now.x - cursor.x, y: origin.y + now.y - cursor.y }
      const next = room ? keepInside(moved, room) : moved
      if (drag !== own) return
      if (!own.hasMoved && differs(next, origin)) {
        own.hasMoved = true
        windowDrag.emit('move_start', window)
      }
      if (differs(next, last)) {
        last = next
        await window.setBounds({ x: next.x, y: next.y })
        windowDrag.emit('move', { window, x: next.x, y: next.y })
      }
      await new Promise((resolve) => setTimeout(resolve, stepMs))
    }
  }

  function stop() {
    if (!drag) return
    clearInterval(drag.poll)
    const { hasMoved } = drag
    drag = undefined
    if (hasMoved) windowDrag.emit('move_end', window)
  }

  const stopListening = ipc.on(dragMessage(frameName), (_from, isHeld: boolean) => {
    if (!isHeld) return stop()
    // A window that closes under the cursor ends its drag.
    start().catch(stop)
  })
  window.on('blur', stop)
  window.on('closed', () => {
    stopListening()
    stop()
  })
}

const differs = (a: Point, b: Point) => a.x !== b.x || a.y !== b.y

const within = (screen: Rect, margins: Insets): Rect => ({
  x: screen.x + margins.left,
  y: screen.y + margins.top,
  width: screen.width - margins.left - margins.right,
  height: screen.height - margins.top - margins.bottom,
})

/** Where a window doesn't fit, its right and bottom edges keep their distance. */
const keepInside = (window: Rect, room: Rect): Rect => ({
  ...window,
  x: Math.min(Math.max(window.x, room.x), room.x + room.width - window.width),
  y: Math.min(Math.max(window.y, room.y), room.y + room.height - window.height),
})
