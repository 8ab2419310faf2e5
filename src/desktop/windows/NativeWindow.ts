/*
 * Keeps a window's key, options and load listeners while its native window comes and goes, and
 * carries out the commands of pages on it. `create` returns the live window, opens a new one or
 * adopts the one that a page opened; each new one passes through `setUp`, which ties it to a
 * channel whose commands are routed with this wrapper as their sender. The placing methods first
 * read the present size, work out screen coordinates and end in the native `setBounds`.
 */
import type { NativeWindowEvent, WindowCommands } from '@shared/channels/window'
import type { Served } from '@shared/channels/channelContract'
import { ipc } from '../channels'
import type { Rect, Shell, ShellWindow, Size, WindowPlan } from '@shell/types'
import type { CommandRouter } from './commandRouter'

/**
 * The address is left out because the wrapper holds it in `url`, where it can change between two
 * openings.
 */
export interface NativeWindowOptions extends Omit<WindowPlan, 'url'> {
  key?: string
  /** Opens the developer tools too. */
  dev?: boolean
  /** Runs for every native window that this wrapper gets. */
  onCreate?: (native: ShellWindow) => void
}

/**
 * Gets no values for plain events, and the position and the cursor for a move.
 */
type Sink = (...event: any[]) => void

/**
 * A window under a key that outlives its native window. The host window is created from its options, again and again if
 * need be; the host page's children are opened by the page and only adopted here.
 */
export class NativeWindow implements Served<WindowCommands> {
  /**
   * Fixed by whether the constructor got a native window. A `windowOpen` wrapper never opens one
   * itself.
   */
  readonly type: 'normal' | 'windowOpen'
  /**
   * Belongs to the wrapper, so a listener also hears of native windows that are opened later. The
   * same function added twice runs once.
   */
  private readonly onLoadListeners = new Set<() => void>()
  /**
   * Set only while a native window is being opened.
   */
  private opening?: Promise<ShellWindow>

  constructor(
    readonly key: string,
    /** Where the next native window begins. */
    public url: string | undefined,
    readonly options: NativeWindowOptions,
    private readonly shell: Shell,
    private readonly route: CommandRouter,
    public native?: ShellWindow,
  ) {
    this.type = native ? 'windowOpen' : 'normal'
  }

  /** The native window, unless it is closed or was never there. */
  get live(): ShellWindow | undefined {
    return this.native?.isDestroyed() ? undefined : this.native
  }

  async create(): Promise<ShellWindow> {
    if (this.type === 'windowOpen') return this.adopt()
    if (this.live) return this.live
    // Whoever asks while the window opens gets the same one.
    this.opening ??= this.openNative().finally(() => (this.opening = undefined))
    // `finally` clears the promise after a failure too, so the next call tries again instead of
    // getting the old error.
    return this.opening
  }

  private async openNative(): Promise<ShellWindow> {
    // Takes out what is meant for the wrapper, so that the shell gets only the window's plan.
    const { key: _, dev: __, onCreate: ___, ...plan } = this.options
    this.native = await this.shell.open({ ...plan, url: this.url ?? 'about:blank' })
    this.setUp(this.native)
    return this.native
  }

  /** Takes charge of the window that a page has opened. */
  adopt(): ShellWindow {
    // A page's window can't be opened from here, so a closed one is an error and not a reason to
    // create another.
    if (!this.live)
      throw new Error(`The window “${this.key}” is closed. Only the page that opened it can open it again.`)
    this.setUp(this.live)
    return this.live
  }

  private setUp(native: ShellWindow) {
    const channel = ipc.createBwMainChannel('window', native)
    // Passing `this` is what lets a command without a key act on the window it came from.
    channel.registerController({ find: (command) => this.route(command, this) })
    ipc.registerAllChannel(native)

    native.on('document-ready', () => {
      for (const listener of this.onLoadListeners) listener()
    })
    // The clearing comes first, so that it can't hit a listen made over the new connection.
    native.on('load-finished', () => {
      ipc.clearAllListen(native)
      channel.connect()
    })

    if (this.options.dev) void native.toggleDevTools()
    // Runs before `create` hands the window to its caller.
    this.options.onCreate?.(native)
  }

  async showOrCreate() {
    // For a closed window that a page had opened, `create` rejects.
    if (this.live) await this.live.show()
    else await this.create()
  }

  /**
   * This and the next methods go through `live`: on a closed window they do nothing and resolve to
   * undefined.
   */
  show = async () => this.live?.show()
  hide = async () => this.live?.hide()
  focus = async () => this.live?.focus()
  close = async () => this.live?.close()
  destroy = async () => this.live?.destroy()
  restore = async () => this.live?.restore()
  maximize = async () => this.live?.maximize()
  unmaximize = async () => this.live?.unmaximize()
  /**
   * Also true before the first native window is there.
   */
  isDestroyed = () => this.live === undefined

  async pack() {
    // Without a live window the condition holds, but the second `?.` then makes this do nothing.
    if (!this.live?.isMinimized()) await this.live?.minimize()
  }

  setBackgroudColor = async (color: string) => this.native?.setBackgroundColor(color)
  setFullScreenable = async (on: boolean) => this.native?.setFullScreenable(on)
  setFullscreen = async (on: boolean) => this.native?.setFullScreen(on)
  isFullScreen = () => this.native?.isFullScreen()
  setAlwaysOnTop = async (on: boolean, level?: string) => this.native?.setAlwaysOnTop(on, level)
  setIgnoreMouseEvents = async (on: boolean) => this.native?.setIgnoreMouseEvents(on, { forward: true })
  setResizable = async (on: boolean) => this.native?.setResizable(on)
  flashFrame = async (on: boolean) => this.native?.flashFrame(on)
  /**
   * Leaves `url` as it is, so a native window created later begins there and not at this address.
   */
  loadURL = async (address: string) => this.native?.load(address)

  /**
   * Centres the window as well as raising it.
   */
  async moveTop() {
    await this.native?.moveTop()
    await this.native?.center()
  }

  async getPosition(): Promise<[number, number] | undefined> {
    const bounds = await this.native?.bounds()
    return bounds && [bounds.x, bounds.y]
  }

  /**
   * `|` binds tighter than `&&`, so a missing window gives undefined and not 0. `| 0` turns the
   * handle into a signed 32-bit number: 4294967295 becomes -1.
   */
  getNativeWindowHandle() {
    // Pages compare handles with those of other programs, which are signed.
    return this.native && this.native.nativeHandle() | 0
  }

  async setPosition(x?: number, y?: number, horizontal?: 'center', vertical?: 'center') {
    const { workArea } = this.shell.screen.primary()
    const size = await this.size()
    // A centred axis replaces the number passed for it: with a work area 1920 wide from 0 and a
    // window of 400, x becomes 760. Adding the area's own origin keeps this right where the area
    // doesn't begin at 0.
    if (horizontal === 'center') x = workArea.x + Math.round((workArea.width - size.width) / 2)
    else if (vertical === 'center') y = workArea.y + Math.round((workArea.height - size.height) / 2)
    // Moves only if both coordinates are known, and passes no size.
    if (x !== undefined && y !== undefined) await this.native?.setBounds({ x, y })
  }

  /**
   * The distances run from the window's right and bottom edges to those of the work area, so the
   * window's size has to be taken off as well.
   */
  async setRect({ right, bottom }: { right: number; bottom: number }) {
    const { workArea } = this.shell.screen.primary()
    const size = await this.size()
    await this.native?.setBounds({
      x: workArea.x + workArea.width - right - size.width,
      y: workArea.y + workArea.height - bottom - size.height,
    })
  }

  setSize = async (width: number, height: number) => this.native?.setBounds({ width, height })
  setContentBounds = async (bounds: Partial<Rect>) => this.native?.setBounds(bounds)
  setNativeBounds = async (bounds: Partial<Rect>) => this.native?.setBounds(bounds)

  /**
   * `x` and `y` count from the corner of the chosen display: 10 on a display that begins at 1920
   * becomes 1930. An unknown or absent `displayId` means the primary display, and a width or
   * height of 0 or none keeps the present one.
   */
  async setBounds({ x = 0, y = 0, width, height, displayId }: Partial<Rect> & { displayId?: number }) {
    const { screen } = this.shell
    const display = screen.all().find(({ id }) => id === displayId) ?? screen.primary()
    const size = await this.size()
    await this.native?.setBounds({
      x: display.bounds.x + x,
      y: display.bounds.y + y,
      width: width || size.width,
      height: height || size.height,
    })
  }

  /**
   * Listens to the present native window only; one created later needs a new call. Without a
   * window the returned function does nothing.
   */
  on(event: NativeWindowEvent, sink: Sink) {
    if (event !== 'move') return this.native?.on(event, () => sink()) ?? (() => {})
    return (
      this.native?.on('move', async ({ x, y }) => {
        // The cursor is asked for after the move, so the sink runs later than the event itself.
        sink([x, y], await this.shell.screen.cursor())
      }) ?? (() => {})
    )
  }

  onLoad(listener: () => void) {
    this.onLoadListeners.add(listener)
    return () => this.onLoadListeners.delete(listener)
  }

  /**
   * The zeros only keep the sums going; without a native window the `setBounds` after them is
   * skipped anyway.
   */
  private async size(): Promise<Size> {
    return (await this.native?.bounds()) ?? { width: 0, height: 0 }
  }
}
