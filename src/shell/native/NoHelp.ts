import { Notifier } from '../Notifier.ts'
import type { Point, Rect, WindowPlan } from '../types.ts'
import type { FrameEvents, FrameState, NativeHelp, PageHandle, WindowFrame } from './WindowFrame.ts'

/**
 * For a browser without a desktop around it, and for window systems that we can't reach. Nobody but us changes such a
 * window, so it remembers what was asked of it.
 */
export class NoHelp implements NativeHelp {
  private focused: PlainFrame | undefined

  async expect() {}

  async adopt(page: PageHandle, plan: WindowPlan): Promise<WindowFrame> {
    return new PlainFrame(page, plan, (frame) => {
      const last = this.focused
      this.focused = frame
      last?.note('focused', false)
    })
  }

  async cursor(): Promise<Point> {
    return { x: 0, y: 0 }
  }

  end() {}
}

class PlainFrame implements WindowFrame {
  readonly handle = 0
  readonly events = new Notifier<FrameEvents>()
  private readonly states: Set<FrameState>
  private lastBounds: Rect | undefined

  constructor(
    private readonly page: PageHandle,
    plan: WindowPlan,
    private readonly onFocus: (frame: PlainFrame | undefined) => void,
  ) {
    this.states = new Set(plan.show === false ? [] : ['visible'])
  }

  is = (state: FrameState) => this.states.has(state)

  async set(state: FrameState, on: boolean) {
    if (on === this.is(state)) return
    if (state === 'focused') {
      if (on) await this.page.focus()
      this.onFocus(on ? this : undefined)
    }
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

  bounds = () => this.page.bounds()

  async setBounds(bounds: Partial<Rect>) {
    const old = this.lastBounds ?? (await this.page.bounds())
    await this.page.setBounds(bounds)
    const now = (this.lastBounds = { ...old, ...bounds })
    if (old.x !== now.x || old.y !== now.y) this.events.emit('move', { x: now.x, y: now.y })
    if (old.width !== now.width || old.height !== now.height)
      this.events.emit('resize', { width: now.width, height: now.height })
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
