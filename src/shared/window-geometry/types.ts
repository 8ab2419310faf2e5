import type { Rect, Size } from '../geometry'

export type { Rect, Size }

/** Where a window goes on the available screen. "center" centres that axis, shifted by the near margin minus the far one. */
export interface WindowPosition {
  left?: number
  top?: number
  right?: number
  bottom?: number
  horizontal?: 'center'
  vertical?: 'center'
  /** Keeps the window on the primary screen where a placement provider would choose another. */
  showInPrimary?: boolean
}

/** Distances in pixels from the four sides of a screen or a window. */
export interface Insets {
  left: number
  top: number
  right: number
  bottom: number
}

/** Guards of a window that the user must not get rid of. */
export interface WindowProtectionPolicy {
  cannotCloseAlwaysTop?: boolean
  cannotCloseFullscreen?: boolean
  cannoutOpenContextMenu?: boolean
  reCreateAfterClosed?: boolean
  cannotCloseWindowEnable?: boolean
}
