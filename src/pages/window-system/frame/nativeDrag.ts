import { getChildWindowFrameName } from '@shared/window-keys'
import type { ChildWindowObject } from '../types'

/** A maximised window needs this long to get its own size back before it can follow the cursor. */
const resumeDelayMs = 30

export interface NativeDrag {
  /** The window follows the cursor until `stop`. */
  start(): void
  stop(): void
  dispose(): void
}

/** Lets the desktop process drag a window. A maximised one is restored on the way, and the drag goes on. */
export function createNativeDrag(currentWindow: ChildWindowObject): NativeDrag {
  const frameName = getChildWindowFrameName(currentWindow.getKey())
  let isHeld = false

  const follow = (flag: boolean) =>
    flag ? window.dragHelper?.enabled(frameName) : window.dragHelper?.disabled(frameName)
  const stopListening = [
    currentWindow.on('unmaximizing', () => follow(false)),
    currentWindow.on('unmaximize', (reason) => {
      if (reason === 'moving') setTimeout(() => isHeld && follow(true), resumeDelayMs)
    }),
  ]
  const hold = (flag: boolean) => {
    isHeld = flag
    follow(flag)
  }
  return {
    start: () => hold(true),
    stop: () => hold(false),
    dispose() {
      for (const stop of stopListening) stop()
      if (isHeld) hold(false)
    },
  }
}
