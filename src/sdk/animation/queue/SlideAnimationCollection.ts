import type { ElementAnimationPlayStatus } from '../../kernel/constants/animationEnums'
import type { AnimationStep } from '../../kernel/effects/animationSteps'
import type { Animation } from '../records/AnimationSaveInfoParser'

export type PlayStatus = `${ElementAnimationPlayStatus}`

/**
 * "reset" at index k: the steps before k have played and k is next. "playing": step k runs. "end", at the last index:
 * all have played.
 */
export interface PlayPosition {
  index: number
  status: PlayStatus
}

export interface AnimationQueue {
  playStatus: PlayPosition
  queue: AnimationStep<Animation>[]
}

/** The animations of one slide in the order of playing. Hosts and editors read and change the queues in place. */
export interface SlideAnimationCollection {
  /** The slide's model id. */
  slideId: string
  /** The main sequence, which "next" and "previous" step through. */
  switch: AnimationQueue
  /** What a click on an element plays, by the element's stored id. */
  elements: Record<string, AnimationQueue>
}

/** An animation and how far it is. */
export interface AnimationPlayEntry {
  animationData: Animation
  status: PlayStatus
}
