import { getBoxStyle } from '@shared/window-geometry'
import { type ReactNode, useContext, useEffect, useRef, useState } from 'react'
import type { DomChildWindow } from '../child-window/DomChildWindow'
import { isShadowAdapter } from '../pageRelations'
import type { ChildWindowProps, Continuation } from '../types'
import { useDomWindowDrag } from './useDomWindowDrag'
import { useIgnoreMouseOutside } from './useIgnoreMouseOutside'
import { WindowContext } from './WindowProvider'

/** From the bottom up: a window, the one in use, those that always stay on top. */
const stacking = { normal: 1000, focused: 9998, alwaysTop: 9999 }

/** Draws a window inside the host page and takes over the changes that its window object announces. */
export function DomChildWindowView(props: ChildWindowProps & { children?: ReactNode }) {
  const { alwaysTop, ignoreMouseEvents, movable, lazyRender, cKey, shadow, borderRadius = 10, children } = props
  const currentWindow = useContext(WindowContext).currentWindow as DomChildWindow
  const element = useRef<HTMLDivElement>(null)
  const [isShown, setIsShown] = useState(() => Boolean(props.show))
  const [isRendered, setIsRendered] = useState(false)
  const [hasFocus, setHasFocus] = useState(false)

  useIgnoreMouseOutside(element, !ignoreMouseEvents)
  useDomWindowDrag(element, Boolean(movable))

  useEffect(() => {
    const take = (change: () => void) => (goOn?: Continuation) => {
      change()
      goOn?.()
    }
    const stopListening = [
      currentWindow.on(
        'rendering',
        take(() => setIsRendered(true)),
      ),
      currentWindow.on(
        'showing',
        take(() => setIsShown(true)),
      ),
      currentWindow.on(
        'hiding',
        take(() => setIsShown(false)),
      ),
      currentWindow.on(
        'closing',
        take(() => {
          setIsShown(false)
          setIsRendered(false)
        }),
      ),
      currentWindow.on('focus', () => setHasFocus(true)),
      currentWindow.on('blur', () => setHasFocus(false)),
    ]
    // A view that mounts again finds its old element with the window.
    if (!currentWindow.getHandler()) currentWindow.setHandler(element.current!)
    if (!lazyRender) currentWindow.render()
    return () => {
      for (const stop of stopListening) stop()
    }
  }, [currentWindow, lazyRender])

  const { left, top, width, height, ...frame } = getBoxStyle(
    currentWindow.getRect(),
    Boolean(shadow),
    isShadowAdapter(),
  )
  const zIndex = alwaysTop ? stacking.alwaysTop : hasFocus ? stacking.focused : stacking.normal
  const { boxShadow, ...padding } = frame
  return (
    <div
      ref={element}
      tabIndex={0}
      windowkey={cKey}
      style={{
        position: 'absolute',
        display: isShown && isRendered ? 'block' : 'none',
        left,
        top,
        width,
        height,
        zIndex,
        ...padding,
      }}
    >
      {isRendered && (
        <div style={{ width: '100%', height: '100%', ...(shadow && { borderRadius, boxShadow }) }}>{children}</div>
      )}
    </div>
  )
}
