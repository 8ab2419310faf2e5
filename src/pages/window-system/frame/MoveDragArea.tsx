import { type HTMLAttributes, useEffect, useRef } from 'react'
import type { ChildWindowObject } from '../types'
import { trackPress } from './trackPress'

interface MoveDragAreaProps extends HTMLAttributes<HTMLDivElement> {
  currentWindow: ChildWindowObject
}

/** Moves the window from the page itself, step by step with the pointer. */
export function MoveDragArea({ currentWindow, ...props }: MoveDragAreaProps) {
  const area = useRef<HTMLDivElement>(null)

  useEffect(
    () =>
      trackPress(area.current!, {
        onPress: () => true,
        onMove(dx, dy, { screenX, screenY }) {
          if (!currentWindow.isMaximize()) return window.moveBy(dx, dy)
          const { width, height } = currentWindow.getOptions()
          currentWindow.unmaximize('moving')
          void currentWindow.setSize(width, height, { left: screenX - width / 2, top: screenY })
        },
      }),
    [currentWindow],
  )

  return <div {...props} ref={area} />
}
