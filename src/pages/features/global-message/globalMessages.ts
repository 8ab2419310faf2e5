/** What windows and the message window say to each other. */
export const GlobalMessageEvent = {
  message: 'globalMessage_message',
  clear: 'globalMessage_clear',
  /** Carries the uid of the message whose "查看" was pressed. */
  showMore: 'globalMessage_showMore',
} as const

/** For what is said during a broadcast: the toolbar stands where messages usually do, and would cover this one. */
export const belowToolbar = { top: 108 }

export interface GlobalMessageOptions {
  /** Its sign and colour. */
  type?: 'success' | 'info' | 'warning' | 'error'
  closable?: boolean
  /** Milliseconds until the next message takes its place. */
  duration?: number
  /** Drops the shown message and all that wait. */
  replace?: boolean
  /** The message has a button "查看". */
  showMore?: boolean
  /** What the button does. It runs in the window that sent the message. */
  onMore?: () => void
  /** Pixels from the top of the screen. */
  position?: { top: number }
}

export interface GlobalMessageTask {
  uid: string
  msg: string
  options: GlobalMessageOptions
}
