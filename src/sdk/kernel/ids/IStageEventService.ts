import type { Event } from '../base/Emitter'
import type { Point } from '../base/PositionInfo'
import type { ServiceId } from '../di/container'

/** Double-clicks on the blank slide, and keys before the elements see them. */
export interface IStageEventService {
  init(eventDom: HTMLElement): void
  initSlideContainer(dom: HTMLElement | null | undefined): void
  enableBlackDBClick(): void
  disableBlackDBClick(): void
  dispose(): void
  /** In slide units. */
  onBlankDbClick: Event<Point>
  onCaptureKeydown: Event<KeyboardEvent>
}
export const IStageEventService: ServiceId<IStageEventService> = Symbol('IStageEventService')
