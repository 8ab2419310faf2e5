import type { Event } from '../base/Emitter'
import type { Point } from '../base/PositionInfo'
import type { ServiceId } from '../di/container'
import type { PointerInput } from './ISelectionService'

export interface TransformChange {
  modelIds: string[]
}

/** Moves the selected elements with the pointer. One drag is one undo step. */
export interface ITransformService {
  onElementStartMove: Event<string[]>
  onElementEndMove: Event<{ elementId: string; location: Point }>
  onElementEndOnceMove: Event<{ delta: Point }>
  onTriggerElementMove: Event<{ event: PointerInput }>
  onTriggerElementRotate: Event<{ event: PointerInput }>

  /** Call it after `init` of the selection service, on the same element: that one must see a press first. */
  init(options: { container: HTMLElement }): void
  destroy(): void
  /** Called on every move of a drag. Returns a function that takes the callback away again. */
  onTransformChange(callback: (change: TransformChange) => void): () => void
  isMovable(id: string, event: PointerInput): boolean
  triggerElementMove(event: PointerInput): void
  triggerElementRotate(event: PointerInput): void
}
export const ITransformService: ServiceId<ITransformService> = Symbol('ITransformService')
