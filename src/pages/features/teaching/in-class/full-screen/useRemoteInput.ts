import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react'
import { WsClient } from '@pages/channels'
import { runningClass } from '@pages/features/teaching/devices'
import type { Rect } from '@pages/features/teaching/seating'
import { isCovered } from '@shared/isForArea'
import { RemoteInput, type RemoteInputMessage } from './RemoteInput'

function sendMessage(message: RemoteInputMessage) {
  if (document.hidden) return
  // The next message tells again what is held.
  WsClient.call('teacher.remoteControl.keyboardMouse', message).catch(() => {})
}

/** Sends the teacher's input in the view to the student's computer while the view is there. */
export function useRemoteInput(view: RefObject<HTMLElement | null>, picture: Rect, teachingDeviceUid: string) {
  const newest = useRef(picture)
  useLayoutEffect(() => {
    newest.current = picture
  })

  useEffect(() => {
    const input = new RemoteInput(teachingDeviceUid, sendMessage, () => newest.current)
    const activate = () => {
      input.activate()
      runningClass.clipboardSharing.active()
    }
    const deactivate = () => {
      input.deactivate()
      runningClass.clipboardSharing.unActive()
    }
    /** Not what is done in a dialog or with the tools above the picture. */
    const inView =
      <Input extends Event>(handle: (event: Input) => void) =>
      (event: Input) => {
        if (view.current?.contains(event.target as Node)) handle(event)
      }
    /** A question above the picture has the keys for itself. */
    const isAsked = () => view.current !== null && isCovered(view.current)
    function keepFromPage(event: KeyboardEvent) {
      event.preventDefault()
      event.stopPropagation()
    }

    const listening = new AbortController()
    const listen = <Name extends keyof WindowEventMap>(name: Name, handle: (event: WindowEventMap[Name]) => void) =>
      window.addEventListener(name, handle, { capture: true, signal: listening.signal })
    listen('focus', ({ target }) => target === window && activate())
    listen('blur', ({ target }) => target === window && deactivate())
    // Some window managers give the focus only after the click that asks for it.
    listen('mousedown', activate)
    listen(
      'mousedown',
      inView((event) => input.press(event)),
    )
    listen('mouseup', (event) => input.release(event))
    listen(
      'mousemove',
      inView((event) => input.move(event)),
    )
    listen(
      'wheel',
      inView((event) => input.turn(event)),
    )
    listen('keydown', (event) => {
      if (isAsked()) return
      keepFromPage(event)
      input.keyDown(event)
    })
    listen('keyup', (event) => {
      if (!isAsked()) keepFromPage(event)
      // Otherwise a key held since before the question would stay down over there.
      input.keyUp(event)
    })
    input.reset()
    // The view opens in a window that mostly has the focus already.
    if (document.hasFocus()) activate()
    return () => {
      listening.abort()
      input.reset()
      runningClass.clipboardSharing.unActive()
    }
  }, [view, teachingDeviceUid])
}
