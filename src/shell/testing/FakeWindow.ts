import { Notifier } from '../Notifier.ts'
import type { PageGoneReason, PortLike, Rect, ShellWindow, ShellWindowEvents, Size, WindowPlan } from '../types.ts'
import { FakePage } from './FakePage.ts'
import type { FakeShell } from './FakeShell.ts'
import { memoryPorts } from './memoryPort.ts'

/** A window in memory. It keeps its state and tells it by the same events as a real one. */
export class FakeWindow implements ShellWindow {
  readonly id: string
  readonly name: string
  readonly page: FakePage
  /** Operations that change nothing a test could ask for otherwise, in order. */
  readonly calls: { name: string; args: unknown[] }[] = []
  url: string
  alwaysOnTop: { on: boolean; level?: string }

  private readonly events = new Notifier<ShellWindowEvents>()
  private rect: Rect
  private readonly is = {
    destroyed: false,
    visible: true,
    focused: false,
    minimized: false,
    maximized: false,
    fullScreen: false,
  }

  constructor(
    private readonly shell: FakeShell,
    readonly number: number,
    readonly plan: WindowPlan,
    readonly opener?: FakeWindow,
  ) {
    this.id = `window-${number}`
    this.name = plan.name ?? ''
    this.url = plan.url
    this.page = new FakePage(shell, this)
    this.rect = { x: plan.left ?? 0, y: plan.top ?? 0, width: plan.width ?? 800, height: plan.height ?? 600 }
    this.is.visible = plan.show ?? true
    this.alwaysOnTop = { on: plan.alwaysOnTop ?? false, level: plan.alwaysOnTopLevel }
  }

  /** Plays a page load: "document-ready", then "load-finished". */
  finishLoad() {
    this.events.emit('document-ready')
    this.events.emit('load-finished')
  }

  /** Plays the loss of the page's process. */
  async losePage(reason: PageGoneReason) {
    this.shell.emit('page-gone', this, reason)
    this.events.emit('page-gone', reason)
    await this.destroy()
  }

  /** Plays an event of the window system that no operation causes. */
  emit<Name extends keyof ShellWindowEvents>(event: Name, ...args: ShellWindowEvents[Name]) {
    this.events.emit(event, ...args)
  }

  on<Name extends keyof ShellWindowEvents>(event: Name, listener: (...args: ShellWindowEvents[Name]) => void) {
    return this.events.on(event, listener)
  }

  isDestroyed = () => this.is.destroyed
  isVisible = () => this.is.visible
  isFocused = () => this.is.focused
  isMinimized = () => this.is.minimized
  isMaximized = () => this.is.maximized
  isFullScreen = () => this.is.fullScreen
  nativeHandle = () => this.number

  show = async () => this.turn('visible', true, 'show')
  hide = async () => this.turn('visible', false, 'hide')
  focus = async () => this.turn('focused', true, 'focus')
  blur = async () => this.turn('focused', false, 'blur')
  minimize = async () => this.turn('minimized', true, 'minimize')
  restore = async () => this.turn('minimized', false, 'restore')
  maximize = async () => this.turn('maximized', true, 'maximize')
  unmaximize = async () => this.turn('maximized', false, 'unmaximize')
  setFullScreen = async (on: boolean) => this.turn('fullScreen', on, on ? 'enter-full-screen' : 'leave-full-screen')

  setAlwaysOnTop = async (on: boolean, level?: string) => {
    this.note('setAlwaysOnTop', on, level)
    this.alwaysOnTop = { on, level }
  }
  setFullScreenable = async (on: boolean) => this.note('setFullScreenable', on)
  setResizable = async (on: boolean) => this.note('setResizable', on)
  setMinimumSize = async (size: Size) => this.note('setMinimumSize', size)
  setSkipTaskbar = async (on: boolean) => this.note('setSkipTaskbar', on)
  setFrame = async (on: boolean) => this.note('setFrame', on)
  setShape = async (rects: Rect[] | undefined) => this.note('setShape', rects)
  setIgnoreMouseEvents = async (on: boolean, options?: { forward?: boolean }) =>
    this.note('setIgnoreMouseEvents', on, options)
  setBackgroundColor = async (color: string) => this.note('setBackgroundColor', color)
  flashFrame = async (on: boolean) => this.note('flashFrame', on)
  moveTop = async () => this.note('moveTop')
  reload = async () => this.note('reload')
  toggleDevTools = async () => this.note('toggleDevTools')
  styleFrames = async (css: string) => this.note('styleFrames', css)

  async center() {
    const { workArea } = this.shell.screen.matching(this.rect)
    await this.setBounds({
      x: workArea.x + Math.round((workArea.width - this.rect.width) / 2),
      y: workArea.y + Math.round((workArea.height - this.rect.height) / 2),
    })
  }

  async bounds() {
    this.assertOpen()
    return { ...this.rect }
  }

  async setBounds(bounds: Partial<Rect>) {
    this.assertOpen()
    const old = this.rect
    this.rect = { ...old, ...bounds }
    if (old.x !== this.rect.x || old.y !== this.rect.y) this.emit('move', { x: this.rect.x, y: this.rect.y })
    if (old.width !== this.rect.width || old.height !== this.rect.height)
      this.emit('resize', { width: this.rect.width, height: this.rect.height })
  }

  async close() {
    if (this.is.destroyed) return
    let refused = false
    this.emit('close-request', { refuse: () => (refused = true) })
    if (!refused) await this.destroy()
  }

  async destroy() {
    if (this.is.destroyed) return
    this.is.destroyed = true
    this.is.visible = false
    this.shell.forget(this)
    this.emit('closed')
    for (const child of this.shell.windows.values()) if (child.opener === this) await child.destroy()
  }

  async load(url: string) {
    this.assertOpen()
    this.url = url
  }

  async eval<T>(script: string): Promise<T> {
    this.note('eval', script)
    return undefined as T
  }

  async picture() {
    this.note('picture')
    return Buffer.alloc(0)
  }

  send(name: string, ...args: unknown[]) {
    if (!this.is.destroyed) this.page.receive(name, args)
  }

  connectPort(name: string): PortLike {
    const [desktop, page] = memoryPorts(name)
    this.page.ports.push({ name, port: page })
    return desktop
  }

  private turn(
    state: keyof typeof this.is,
    on: boolean,
    event: Exclude<keyof ShellWindowEvents, 'close-request' | 'move' | 'resize' | 'page-gone'>,
  ) {
    this.assertOpen()
    if (this.is[state] === on) return
    this.is[state] = on
    this.events.emit(event)
  }

  private note(name: string, ...args: unknown[]) {
    this.assertOpen()
    this.calls.push({ name, args })
  }

  private assertOpen() {
    if (this.is.destroyed) throw new Error(`The window “${this.name || this.id}” is closed.`)
  }
}
