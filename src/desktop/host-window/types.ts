import type { WindowPosition } from '@shared/window-geometry'
import type { Display, ShellWindow, WindowPlan } from '@shell/types'

/** "backend": the host window is never seen. "frontend": it covers the screen, and windows may be drawn inside it. */
export type LoadMode = 'frontend' | 'backend'

export interface HostWindowOptions {
  /** Address of the host page. */
  url: string
  /** Opens the developer tools with the host window. */
  dev?: boolean
  loadMode?: LoadMode
  /** Opens the host window again when it closes while the app runs; on Linux only after its page was lost. */
  closeReCreate?: boolean
  /** Icon of every child window. */
  windowIcon?: string
  /** Registers the host window without opening it. */
  lazyCreated?: boolean
  /** Runs once for each child window when it is set up. */
  onCreateNewChildWindow?: (frameName: string, native: ShellWindow) => void
  /** Its result is laid over a child's plan. */
  onBeforeCreateNewChildWindow?: (frameName: string, plan: Partial<WindowPlan>) => Partial<WindowPlan> | undefined
}

/** Chooses the screen on which child windows open. */
export interface PlacementProvider {
  getTargetScreen(): Display
}

/** What a child's feature string says in `position`: the place asked for and the size of the native window. */
export interface ChildPosition extends WindowPosition {
  width: number
  height: number
}
