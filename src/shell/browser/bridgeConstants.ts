/** What the desktop process writes in front of the bridge. It stays in the bridge's closure. */
export interface Constants {
  origin: string
  windowId: string
  /** Frame name of a window that the desktop process opened; the browser gives it none. */
  windowName: string
  isVisible: boolean
  /** The smallest size of a window that the user may resize and that has no frame for it. */
  leastSize?: { width: number; height: number }
  secret: string
  fileKey: string
  /** Set by the bridge: whether this document got it. */
  isInstalled?: boolean
}
