import { isDeepStrictEqual } from 'node:util'
import type { Rect, ShellScreen, ShellWindow } from '../types.ts'

/** Windows that fill the screen do so again by themselves, and the window manager may move some. */
const settleMs = 400
/** They may draw their border outside. */
const borderPx = 4

type Movable = Pick<ShellWindow, 'isVisible' | 'isMaximized' | 'isFullScreen' | 'bounds' | 'setBounds'>

/**
 * Brings windows into reach that lie off the edge when the screens have changed. They go back once there is room again,
 * unless the user has moved them.
 */
export function keepOnScreen(windows: () => Iterable<Movable>, screen: Pick<ShellScreen, 'matching' | 'onChange'>) {
  const moved = new WeakMap<Movable, { from: Rect; to: Rect }>()
  let timer: NodeJS.Timeout | undefined

  async function adjust(window: Movable) {
    if (!window.isVisible() || window.isMaximized() || window.isFullScreen()) return
    const bounds = await window.bounds()
    const last = moved.get(window)
    const from = last && isDeepStrictEqual(last.to, bounds) ? last.from : bounds
    const to = fitInto(from, screen.matching(from).workArea)
    if (isNear(to, bounds)) return
    await window.setBounds(to)
    moved.set(window, { from, to })
  }

  screen.onChange(() => {
    clearTimeout(timer)
    timer = setTimeout(() => {
      // A window that closes meanwhile needs no place.
      for (const window of windows()) adjust(window).catch(() => {})
    }, settleMs)
    timer.unref()
  })
}

const isNear = (one: Rect, other: Rect) =>
  (['x', 'y', 'width', 'height'] as const).every((side) => Math.abs(one[side] - other[side]) <= borderPx)

/** Smaller only where there is no room. */
function fitInto({ x, y, ...size }: Rect, area: Rect): Rect {
  const width = Math.min(size.width, area.width)
  const height = Math.min(size.height, area.height)
  return {
    x: Math.max(Math.min(x, area.x + area.width - width), area.x),
    y: Math.max(Math.min(y, area.y + area.height - height), area.y),
    width,
    height,
  }
}
