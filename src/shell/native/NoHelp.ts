import { Notifier } from '../Notifier.ts'
import type { Point, Rect, WindowPlan } from '../types.ts'
import type { FrameEvents, FrameState, NativeHelp, PageHandle, WindowFrame } from './WindowFrame.ts'

const tiny = { width: 1, height: 1 }

/**
 * For a browser without a desktop around it, and for window systems that we can't reach. Nobody but us changes such a
 * window, so it remembers what was asked of it.
 */
export class NoHelp implements NativeHelp {
  private focused: PlainFrame | undefined

  /** Where windows can be seen, the hidden ones must be made tiny: a minimised page would stop working. */
  constructor(private readonly isSeen = false) {}

  async expect() {}
  forgetAll() {}

  async adopt(page: PageHandle, plan: WindowPlan): Promise<WindowFrame> {
    const frame = new PlainFrame(page, this.isSeen, (focused) => {
      const last = this.focused
      this.focused = focused
      last?.note('focused', false)
    })
    if (plan.show === false) await frame.set('visible', false)
    return frame
  }

  async cursor(): Promise<Point> {
    return { x: 0, y: 0 }
  }

  end() {}
}

class PlainFrame implements WindowFrame {
  readonly handle = 0
  readonly events = new Notifier<FrameEvents>()
  private readonly states = new Set<FrameState>(['visible'])
  /** Bounds that a tiny window gets back. */
  private whenShown: Rect | undefined

  constructor(
    private readonly page: PageHandle,
    private readonly isSeen: boolean,
    private readonly onFocus: (frame: PlainFrame | undefined) => void,
  ) {}

  is = (state: FrameState) => this.states.has(state)

  async set(state: FrameState, on: boolean) {
    if (on === this.is(state)) return
    if (state === 'focused') {
      if (on) await this.page.focus()
      this.onFocus(on ? this : undefined)
    }
    if (state === 'visible' && this.isSeen) await this.shrink(!on)
    // A window that is really minimised stops drawing where there is no desktop, so these two are only remembered.
    if (state === 'maximized' || state === 'fullScreen')
      await this.page.setState(on ? (state === 'maximized' ? 'maximized' : 'fullscreen') : 'normal')
    this.note(state, on)
  }

  note(state: FrameState, on: boolean) {
    if (on === this.is(state)) return
    if (on) this.states.add(state)
    else this.states.delete(state)
    this.events.emit('state', state, on)
  }

  bounds = async () => this.whenShown ?? (await this.page.bounds())

  async setBounds(bounds: Partial<Rect>) {
    const old = await this.bounds()
    const now = { ...old, ...bounds }
    if (this.whenShown) this.whenShown = now
    else await this.page.setBounds(bounds)
    if (old.x !== now.x || old.y !== now.y) this.events.emit('move', { x: now.x, y: now.y })
    if (old.width !== now.width || old.height !== now.height)
      this.events.emit('resize', { width: now.width, height: now.height })
  }

  private async shrink(on: boolean) {
    const bounds = await this.bounds()
    this.whenShown = on ? bounds : undefined
    await this.page.setBounds(on ? tiny : bounds)
  }

  // Without a window system there is nothing that could lie above, below or beside.
  async moveTop() {}
  async setAlwaysOnTop() {}
  async setSkipTaskbar() {}
  async setFrame() {}
  async setResizable() {}
  async setMinimumSize() {}
  async setShape() {}
  async setIgnoreMouseEvents() {}
  async flash() {}
  async pressKey() {}
  release() {}
}
