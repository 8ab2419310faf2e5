import type { Unsubscribe } from '../exposed'
import type { Rect } from '../window-geometry/types'
import type { ChannelContract } from './channelContract'

/** "move" brings the window's position and the cursor's point on the screen; the others bring nothing. */
export type NativeWindowEvent =
  | 'show'
  | 'hide'
  | 'closed'
  | 'focus'
  | 'blur'
  | 'move'
  | 'resize'
  | 'minimize'
  | 'restore'
  | 'maximize'
  | 'unmaximize'
  | 'enter-full-screen'
  | 'leave-full-screen'

/** What pages can do with a native window: their own, or any other by its key. Sizes and places are pixels. */
export interface WindowCommands {
  show(): void
  showOrCreate(): void
  hide(): void
  focus(): void
  /** Asks; `destroy` doesn't. */
  close(): void
  destroy(): void
  /** Minimises. */
  pack(): void
  restore(): void
  maximize(): void
  unmaximize(): void
  /** To the top of the stacking order and to the middle of the screen. */
  moveTop(): void
  setBackgroudColor(color: string): void
  /** "center" centres that axis and ignores its number. */
  setPosition(x?: number, y?: number, horizontal?: 'center', vertical?: 'center'): void
  /** Distances to the right and bottom edge of the primary screen's work area. */
  setRect(distances: { right: number; bottom: number }): void
  setSize(width: number, height: number): void
  setContentBounds(bounds: Partial<Rect>): void
  setNativeBounds(bounds: Partial<Rect>): void
  /** The place counts from the display's corner, by default the primary one's. */
  setBounds(bounds: Partial<Rect> & { displayId?: number }): void
  setAlwaysOnTop(on: boolean, level?: string): void
  /** Lets clicks through; the page still hears moves. */
  setIgnoreMouseEvents(on: boolean): void

  isDestroyed(): Promise<boolean>
  flashFrame(on: boolean): Promise<void>
  getPosition(): Promise<[x: number, y: number] | undefined>
  setFullscreen(on: boolean): Promise<void>
  isFullScreen(): Promise<boolean | undefined>
  setFullScreenable(on: boolean): Promise<void>
  setResizable(on: boolean): Promise<void>
  /** A signed 32-bit number. */
  getNativeWindowHandle(): Promise<number | undefined>
  loadURL(address: string): Promise<void>

  on(
    event: NativeWindowEvent,
    handler: (position?: [x: number, y: number], cursor?: { x: number; y: number }) => void,
  ): Unsubscribe
  /** Each time the window's document is ready. */
  onLoad(handler: () => void): Unsubscribe
}

/** Commands are sent as a window key, "--" and the name below. Without a key they mean the page's own window. */
export const windowChannel: ChannelContract<WindowCommands> = {
  name: 'window',
  commands: {
    show: 'call',
    showOrCreate: 'call',
    hide: 'call',
    focus: 'call',
    close: 'call',
    destroy: 'call',
    pack: 'call',
    restore: 'call',
    maximize: 'call',
    unmaximize: 'call',
    moveTop: 'call',
    setBackgroudColor: 'call',
    setPosition: 'call',
    setRect: 'call',
    setSize: 'call',
    setContentBounds: 'call',
    setNativeBounds: 'call',
    setBounds: 'call',
    setAlwaysOnTop: 'call',
    setIgnoreMouseEvents: 'call',
    isDestroyed: 'invoke',
    flashFrame: 'invoke',
    getPosition: 'invoke',
    setFullscreen: 'invoke',
    isFullScreen: 'invoke',
    setFullScreenable: 'invoke',
    setResizable: 'invoke',
    getNativeWindowHandle: 'invoke',
    loadURL: 'invoke',
    on: 'listen',
    onLoad: 'listen',
  },
}
