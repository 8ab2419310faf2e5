import { type HTMLAttributes, useEffect, useRef } from 'react'
import type { ChildWindowObject } from '../types'
import { createNativeDrag } from './nativeDrag'
import { trackPress } from './trackPress'

interface NativeDragAreaProps extends HTMLAttributes<HTMLDivElement> {
  currentWindow: ChildWindowObject
}

/** The window follows the cursor while the area is held; a press without a move stays a click. */
export function NativeDragArea({ currentWindow, ...props }: NativeDragAreaProps) {
  const area = useRef<HTMLDivElement>(null)

  useEffect(() => {
    const drag = createNativeDrag(currentWindow)
    const stopTracking = trackPress(area.current!, {
      onPress() {
        if (window.dragHelper) drag.start()
        return Boolean(window.dragHelper)
      },
      onRelease: drag.stop,
    })
    return () => {
      stopTracking()
      drag.dispose()
    }
  }, [currentWindow])

  return <div {...props} ref={area} />
}
