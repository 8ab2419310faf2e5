/*
 * Turns presses into onPress calls so that one press isn't written twice. Touch is answered on
 * pointer down, other pointers on click, and a held main button also starts an interval that runs
 * beside the click.
 */
import { useEffect, useRef, type MouseEvent, type PointerEvent, type ReactNode } from 'react'

const REPEAT_MS = 200

interface KeyboardButtonProps {
  onPress(): void
  repeats?: boolean
  isDisabled?: boolean
  isPressed?: boolean
  width?: number
  fontSize?: number
  children: ReactNode
}

/** A finger writes when it comes down, the mouse with its click and again and again while it is held. */
export function KeyboardButton(props: KeyboardButtonProps) {
  const { onPress, repeats, isDisabled, isPressed, width = 54, fontSize = 25, children } = props
  const startRepeating = useRepeat(onPress)
  return (
    <button
      type="button"
      className="orvu-keyboard-item"
      tabIndex={-1}
      aria-pressed={isPressed}
      disabled={isDisabled}
      style={{ width, fontSize }}
      onPointerDown={({ pointerType, button }: PointerEvent) => {
        if (pointerType === 'touch') onPress()
        else if (repeats && button === 0) startRepeating()
      }}
      onClick={({ nativeEvent }: MouseEvent) => {
        // The click that follows a touch was already answered on pointer down.
        if ((nativeEvent as globalThis.PointerEvent).pointerType !== 'touch') onPress()
      }}
    >
      {children}
    </button>
  )
}

/** Until the button of the mouse is released, wherever that is. */
function useRepeat(action: () => void) {
  const latest = useRef(action)
  const stop = useRef(() => {})
  useEffect(() => {
    // The interval outlives renders, so it calls through this ref and reaches the newest action.
    latest.current = action
  })
  useEffect(() => () => stop.current(), [])
  return () => {
    // The first repeat comes after 200 ms, so a shorter press writes only through its click.
    const timer = setInterval(() => latest.current(), REPEAT_MS)
    const released = new AbortController()
    // Aborting the signal removes both window listeners together.
    stop.current = () => {
      clearInterval(timer)
      released.abort()
    }
    const options = { capture: true, signal: released.signal }
    for (const end of ['pointerup', 'pointercancel']) window.addEventListener(end, stop.current, options)
  }
}
