import { type RefObject, useEffect, useRef } from 'react'
import { bindEvents } from '../../../kernel/utils/bindEvents'

/** A press that `onPress` answers with true belongs to this part alone: it neither selects nor drags the element. */
export function useCapturedPress(part: RefObject<Element>, onPress: (event: MouseEvent | TouchEvent) => boolean) {
  const latest = useRef(onPress)
  useEffect(() => {
    latest.current = onPress
  })
  useEffect(() => {
    const press = (event: MouseEvent | TouchEvent) => {
      if (!latest.current(event)) return
      event.preventDefault()
      event.stopPropagation()
    }
    return bindEvents(part.current!, {
      mousedown: { handler: press, options: { capture: true } },
      touchstart: { handler: press, options: { capture: true, passive: false } },
    })
  }, [part])
}
