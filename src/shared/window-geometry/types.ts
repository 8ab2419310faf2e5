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

export interface Rect {
  x: number
  y: number
  width: number
  height: number
}

export interface Size {
  width: number
  height: number
}

/** Distances in pixels from the four sides of a screen or a window. */
export interface Insets {
  left: number
  top: number
  right: number
  bottom: number
}
