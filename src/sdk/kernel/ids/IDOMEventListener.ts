import type { IDisposable } from '../base/Disposable'
import type { ServiceId } from '../di/container'

/** Events made from mouse and touch alike. */
export enum SyntheticEventType {
  PointerDown = 'ORVUPointerDown',
  LeftPointerDown = 'ORVULeftPointerDown',
  DragMouseUpCapture = 'DragMouseUpCapture',
}

export interface SyntheticEvent {
  nativeEvent: MouseEvent | TouchEvent
  type: `${SyntheticEventType}`
  clientX?: number
  clientY?: number
}

export interface DomEventOptions extends AddEventListenerOptions {
  /** After this handler, later ones of this event type skip this event. */
  stopPropagation?: boolean
  preventDefault?: boolean
  /** Run even when the propagation was stopped. */
  ensure?: boolean
}

export interface HubEventMap extends Omit<HTMLElementEventMap, `${SyntheticEventType}`> {
  ORVUPointerDown: SyntheticEvent
  ORVULeftPointerDown: SyntheticEvent
  DragMouseUpCapture: SyntheticEvent
}

/** How SDK code listens to the page. Handlers ask for `stopPropagation` and `preventDefault` by option. */
export interface IDOMEventListener {
  addEvent<Type extends keyof HubEventMap>(
    target: EventTarget,
    type: Type | `${Type}`,
    handler: (event: HubEventMap[Type]) => void,
    options?: DomEventOptions,
  ): IDisposable
}
export const IDOMEventListener: ServiceId<IDOMEventListener> = Symbol('IDOMEventListener')
