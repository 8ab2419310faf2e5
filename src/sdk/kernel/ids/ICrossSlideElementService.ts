import type { ServiceId } from '../di/container'

/** Nodes that go on when the slide changes while playing, such as background sound. */
export interface ICrossSlideElementService {
  init(container: HTMLElement): void
  /** `haveModel`: the id is an element's, whose behaviour decides how long the node stays. */
  add(id: string, node: HTMLElement, slideId?: string, needUnmount?: boolean, haveModel?: boolean): void
  get(id: string): HTMLElement | undefined
  remove(id: string): void
  stopPlay(): void
}
export const ICrossSlideElementService: ServiceId<ICrossSlideElementService> = Symbol.for('ICrossSlideElementService')
