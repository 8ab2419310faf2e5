import type { Notifier } from '../Notifier.ts'
import type { Point, Rect, Size, WindowPlan } from '../types.ts'

export type FrameState = 'visible' | 'focused' | 'minimized' | 'maximized' | 'fullScreen'

export interface FrameEvents {
  /** Comes only when the state has changed, whoever changed it. */
  state: [state: FrameState, on: boolean]
  /** The app brings the window forward. */
  forward: []
  /** The app is about to minimise, hide or close the window, or to put it in full screen. */
  apart: []
  /** The app wants it always on top from now on, or no longer. */
  level: []
  move: [position: Point]
  resize: [size: Size]
}

/** The native window around a page, as far as the machine lets us reach it. */
export interface WindowFrame {
  /** The window system's number for it, 0 where there is none. */
  readonly handle: number
  readonly events: Notifier<FrameEvents>
  is(state: FrameState): boolean
  set(state: FrameState, on: boolean): Promise<void>
  bounds(): Promise<Rect>
  setBounds(bounds: Partial<Rect>): Promise<void>
  moveTop(): Promise<void>
  setAlwaysOnTop(on: boolean): Promise<void>
  setSkipTaskbar(on: boolean): Promise<void>
  setFrame(on: boolean): Promise<void>
  setResizable(on: boolean): Promise<void>
  setMinimumSize(size: Size): Promise<void>
  setShape(rects: Rect[] | undefined): Promise<void>
  setIgnoreMouseEvents(on: boolean): Promise<void>
  flash(on: boolean): Promise<void>
  /** As if the user had pressed it, for a window with the focus. */
  pressKey(name: string): Promise<void>
  /** The window is gone. */
  release(): void
}

/** Finds the native window of each new page and dresses it before it is seen. */
export interface NativeHelp {
  /** A page's window will open next; those that are there already belong to somebody else. */
  expect(): Promise<void>
  /** The page stands still meanwhile, and no other window opens. */
  adopt(page: PageHandle, plan: WindowPlan): Promise<WindowFrame>
  /** The browser has ended, and its windows with it. Those of the next one may get the same numbers. */
  forgetAll(): void
  cursor(): Promise<Point>
  end(): void
}

/** What the browser itself lets us do with the window of a page. */
export interface PageHandle {
  browserPid: number
  bounds(): Promise<Rect>
  setBounds(bounds: Partial<Rect>): Promise<void>
  setState(state: 'normal' | 'minimized' | 'maximized' | 'fullscreen'): Promise<void>
  focus(): Promise<void>
}
