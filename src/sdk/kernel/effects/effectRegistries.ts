import type { ComponentType, ReactNode } from 'react'
import type { AnimationPlayDirection, AnimationPlayStatus } from '../constants/animationEnums'
import type { AnimationEntry, AnimationRecord } from './animationSteps'

export interface EffectProps extends AnimationEntry {
  /** Counts how often the effect was started. */
  run?: number
  /** The element. */
  children?: ReactNode
}

export interface TransitionProps {
  animationData: AnimationRecord
  direction: `${AnimationPlayDirection}`
  status: `${AnimationPlayStatus}`
  /** Model id of the slide that arrives. */
  slideId?: string
  /** Of the one that leaves, when there is one. */
  lastSlideId?: string
  /** Draws the slide that leaves. */
  getLastSlideRender(): ReactNode
  /** The slide that arrives. */
  children?: ReactNode
}

/** The view of each element effect by the type of its animation. The animations fill it. */
export const elementEffectRegistry: Partial<Record<string, ComponentType<EffectProps>>> = {}

/** The view of each transition by the slide's transition key. */
export const slideTransitionRegistry: Partial<Record<string, ComponentType<TransitionProps>>> = {}
