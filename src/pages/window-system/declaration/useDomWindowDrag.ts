import type { Insets } from '@shared/window-geometry'
import { type RefObject, useEffect } from 'react'
import { ChildWindowManager } from '../ChildWindowManager'

enum DragState {
  waitDrag = 1,
  startDrag = 2,
  stopDrag = 3,
}

/** How much of a window must stay inside the host page. */
const safeRect: Insets = { left: 24, top: 24, right: 24, bottom: 24 }

/** Moves an element with the pointer inside the host page's root. */
export function useDomWindowDrag(element: RefObject<HTMLElement | null>, isOn: boolean, safe = safeRect) {
  useEffect(() => {
    const target = element.current
    const root = ChildWindowManager.getInstance().getRoot()
    if (!isOn || !target || !root) return

    const { left, top } = target.style
    const listening = new AbortController()
    const { signal } = listening
    let state = DragState.stopDrag
    let start = { pointerX: 0, pointerY: 0, rect: new DOMRect(), userSelect: '' }

    target.addEventListener(
      'pointerdown',
      ({ clientX, clientY }) => {
        const rect = target.getBoundingClientRect()
        start = { pointerX: clientX, pointerY: clientY, rect, userSelect: target.style.userSelect }
        target.style.userSelect = 'none'
        state = DragState.waitDrag
      },
      { signal },
    )
    root.addEventListener(
      'pointermove',
      ({ clientX, clientY }) => {
        if (state === DragState.stopDrag) return
        state = DragState.startDrag
        const room = root.getBoundingClientRect()
        const { rect } = start
        const x = rect.left + clientX - start.pointerX
        const y = rect.top + clientY - start.pointerY
        if (x <= room.right - safe.right && x + rect.width >= room.left + safe.left)
          target.style.left = `${x - room.left}px`
        if (y <= room.bottom - safe.bottom && y + rect.height >= room.top + safe.top)
          target.style.top = `${y - room.top}px`
      },
      { signal },
    )
    root.addEventListener(
      'pointerup',
      () => {
        if (state === DragState.stopDrag) return
        state = DragState.stopDrag
        target.style.userSelect = start.userSelect
      },
      { signal },
    )
    return () => {
      listening.abort()
      Object.assign(target.style, { left, top })
    }
  }, [element, isOn, safe])
}
