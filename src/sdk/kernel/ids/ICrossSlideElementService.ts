import type { ServiceId } from '../di/container'

/** Nodes that go on when the slide changes while playing, such as background sound. */
export interface ICrossSlideElementService {
  init(container: HTMLElement): void
  /**
   * An id that is there already keeps its node. `needUnmount`: how to unmount the view inside the node before it goes,
   * or true for a view of React's older `render`. `haveModel`: the id is an element's, whose behaviour decides how long
   * the node stays.
   */
  add(id: string, node: HTMLElement, slideId?: string, needUnmount?: boolean | (() => void), haveModel?: boolean): void
  get(id: string): HTMLElement | undefined
  remove(id: string): void
  /** Stops and rewinds all sound and video. */
  stopPlay(): void
}
export const ICrossSlideElementService: ServiceId<ICrossSlideElementService> = Symbol.for('ICrossSlideElementService')
