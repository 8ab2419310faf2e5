import type { Insets, Rect, WindowPosition, WindowProtectionPolicy } from '@shared/window-geometry/types'

export type { Insets, Rect, WindowPosition }

/** Options of the native window. They travel to the desktop process in the feature string, so they hold plain values. */
export interface WindowOpenNativeOptions {
  dev?: boolean
  transparent?: boolean
  frame?: boolean
  skipTaskbar?: boolean
  fullscreenable?: boolean
  fullscreen?: boolean
  resizable?: boolean
  type?: 'notification'
  /** null leaves the colour to the shell, also where a default would apply. */
  backgroundColor?: string | null
  useContentSize?: boolean
  minHeight?: number
  titleBarStyle?: 'hidden'
  titleBarOverlay?: Record<string, unknown>
  webPreferences?: { contextIsolation?: boolean; webviewTag?: boolean }
  windowProtectionPolicy?: WindowProtectionPolicy
  alwaysTopLevel?: string
  parentCKey?: string
  aero?: boolean
  shadow?: boolean
  hasBorderRadio?: boolean
  attachToDesktop?: boolean
  resizeToCrossScreen?: boolean
}

/** The declaration of one child window. The host page holds one for every window of the app. */
export interface ChildWindowProps {
  /** The key by which everybody opens, shows, hides and closes this window. */
  cKey: string
  /** "windowOpen" is a native window, "dom" an element inside the host page. */
  loadType: 'windowOpen' | 'dom'
  /** The route of the window's page, "#/" followed by the route. */
  routePath?: string
  /** Size of the content without the shadow frame. 0: the window sizes itself later. */
  width: number
  height: number
  position?: WindowPosition
  movable?: boolean
  /** Margins to the edges of the screen that a dragged window keeps. */
  safeMovePaddingBound?: Insets
  alwaysTop?: boolean
  /** Opens at 0 x 0 and takes its size once the page has rendered. */
  readyToShow?: boolean
  borderRadius?: number
  shadow?: boolean
  /** Creates the native window only when it is first shown. */
  lazyRender?: boolean
  show?: boolean
  ignoreMouseEvents?: boolean
  /** What the window was last shown with. */
  extraState?: unknown
  windowOpenNativeOptions?: WindowOpenNativeOptions
}

/** Runs the announced change. Without a listener that calls it, the change does not happen. */
export type Continuation = () => void

/** What the listeners of a window object receive. */
export interface ChildWindowEvents {
  rendering: Continuation | undefined
  render: undefined
  showing: Continuation
  show: undefined
  hiding: Continuation
  hide: undefined
  closing: Continuation
  close: undefined
  /** The page leaves the window, which closes or gets another page. */
  leave: PageHandle
  focus: undefined
  blur: undefined
  resize: undefined
  fullscreen: boolean
  maximize: undefined
  unmaximizing: undefined
  /** "moving" when the user dragged the maximised window. */
  unmaximize: 'moving' | undefined
  extraStateUpdate: undefined
}

export type ChildWindowEvent = keyof ChildWindowEvents

/** Listeners carry the key of the window whose page added them, so that they can go when it closes. */
export type Grouped<F> = F & {
  groupId?: string
  /** The listener that this one calls. */
  wraps?: object
}

/** The page of a native child window, with what the native window can do for it. */
export type PageHandle = Window & {
  __cKey__?: string
  getInt32Handle(): Promise<number>
  setAlwaysOnTop(flag: boolean, level?: string): void
  moveTop(): void
  getPosition(): Promise<[number, number]>
  flashFrame(flag: boolean): Promise<void>
}

/** One declared window: the same object in the host page and in every window. */
export interface ChildWindowObject {
  getKey(): string
  getType(): string
  getOptions(): ChildWindowProps
  /** The content box: placed position and the size last asked for. What the user has dragged, `getContentElement` has. */
  getRect(): Rect

  render(): void
  /** Opens the window if need be. Without an extra state the last one stays. */
  show(extraState?: unknown): void
  hide(): void
  /** Asks the page to close, or with `destroy` ends the window whatever protects it. */
  close(destroy?: boolean): void
  focus(): void
  blur(): void
  minimize(): void
  maximize(): void
  unmaximize(reason?: 'moving'): void
  isMaximize(): boolean
  setFullscreen(flag: boolean): void
  isFullScreen(): boolean
  /** Resolves when the page has its new size. */
  setSize(width: number, height: number, position?: WindowPosition, shadow?: boolean, sizeOnly?: boolean): Promise<void>
  setIgnoreMouseEvents(flag: boolean): void

  isDestroyed(): boolean
  isRunning(): boolean
  isShow(): boolean
  isFoucs(): boolean

  getHandler(): PageHandle | HTMLElement | undefined
  getContentElement(): Element | null | undefined

  /** Adds a listener and returns what removes it. */
  on<E extends ChildWindowEvent>(event: E, listener: Grouped<(payload: ChildWindowEvents[E]) => void>): () => void
  once<E extends ChildWindowEvent>(event: E, listener: Grouped<(payload: ChildWindowEvents[E]) => void>): () => void
  off<E extends ChildWindowEvent>(event: E, listener: (payload: ChildWindowEvents[E]) => void): void
  /** Removes what a page has added that is gone. */
  offAllOf(page: PageHandle): void
}

/** First argument of every cross-window listener and handler. */
export interface MessageSender {
  /** Absent for the host page, "__otherProcessWindow__" for messages from outside its process. */
  childWindowKey?: string
}
