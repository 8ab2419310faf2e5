import { SyntheticEventType, type SyntheticEvent } from '../ids/IDOMEventListener'

/** Makes synthetic events out of native ones. */
export interface DomEventPlugin {
  name: string
  eventTypes: { synthetic: string; native: string[] }[]
  extractEvents(nativeType: string, event: Event): SyntheticEvent[] | null
}

/** How long after a touch the browser may still send the mouse events that it makes of it. */
const EMULATION_MS = 50

const touched = new Map<EventTarget, ReturnType<typeof setTimeout>>()
/** An event passes many nodes, but is taken note of once. */
const notedTouches = new WeakSet<Event>()
/** Mouse events that were made of a touch. */
const emulated = new WeakSet<Event>()

function unmark(target: EventTarget) {
  clearTimeout(touched.get(target))
  touched.delete(target)
}

function mark(target: EventTarget) {
  unmark(target)
  touched.set(
    target,
    setTimeout(() => touched.delete(target), EMULATION_MS),
  )
}

function isEmulated(event: Event): boolean {
  if (event.target && touched.has(event.target)) {
    unmark(event.target)
    emulated.add(event)
  }
  return emulated.has(event)
}

const { PointerDown, LeftPointerDown, DragMouseUpCapture } = SyntheticEventType

function refuse(plugin: string, nativeType: string): never {
  throw new Error(`本插件(${plugin})无法处理该原生事件：${nativeType}，请检查是否绕开了 EventPluginHub 的插件调用`)
}

export const PointerEventPlugin: DomEventPlugin = {
  name: 'PointerEventPlugin',
  eventTypes: [
    { synthetic: LeftPointerDown, native: ['mousedown', 'touchstart'] },
    { synthetic: PointerDown, native: ['mousedown', 'touchstart'] },
  ],
  extractEvents(nativeType, event) {
    if (nativeType === 'mousedown') {
      if (isEmulated(event)) return null
    } else if (nativeType === 'touchstart') {
      const { target } = event
      if (target && !notedTouches.has(event)) {
        notedTouches.add(event)
        mark(target)
        // The mouse events follow the end of the touch, however long it took.
        target.addEventListener('touchend', () => mark(target), { once: true, capture: true })
      }
    } else refuse(this.name, nativeType)

    const nativeEvent = event as MouseEvent | TouchEvent
    const { clientX, clientY } = ('touches' in nativeEvent && nativeEvent.touches[0]) || (nativeEvent as MouseEvent)
    const isLeft = nativeType === 'touchstart' || (nativeEvent as MouseEvent).button === 0
    const types = isLeft ? [PointerDown, LeftPointerDown] : [PointerDown]
    return types.map((type) => ({ nativeEvent, type, clientX, clientY }))
  },
}

export const DragMouseUpCapturePlugin: DomEventPlugin = {
  name: 'DragMouseUpCapturePlugin',
  eventTypes: [
    { synthetic: DragMouseUpCapture, native: ['mousemove', 'mouseup', 'touchmove', 'touchend', 'touchcancel'] },
  ],
  extractEvents(nativeType, event) {
    if (!this.eventTypes[0].native.includes(nativeType)) refuse('MouseUpCapturePlugin', nativeType)
    // A button that was released outside of the page is noticed at the next move. A touch that the system takes over,
    // as for a gesture of its own, has no other end.
    const isEnd =
      ['mouseup', 'touchend', 'touchcancel'].includes(nativeType) ||
      (nativeType === 'mousemove' && (event as MouseEvent).buttons === 0)
    return isEnd ? [{ nativeEvent: event as MouseEvent | TouchEvent, type: DragMouseUpCapture }] : null
  },
}
