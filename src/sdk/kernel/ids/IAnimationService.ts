import type { SlideTransitionChange, SlideTransitionPlayer } from '../../animation/players/SlideTransitionPlayer'
import type { AnimationPlayEntry, SlideAnimationCollection } from '../../animation/queue/SlideAnimationCollection'
import type { AnimationEditorState } from '../../animation/service/AnimationEditorState'
import type { ElementModel } from '../../model/ElementModel'
import type { Event } from '../base/Emitter'
import type { ServiceId } from '../di/container'

export enum AnimationType {
  None = 'None',
  FadeIn = 'FadeIn',
  DiagonalWipeIn = 'DiagonalWipeIn',
  TranslateIn = 'TranslateIn',
  TranslateFadeIn = 'TranslateFadeIn',
  ScaleIn = 'ScaleIn',
  RandomizedLinesInEffect = 'RandomizedLinesInEffect',
  DissolveInEffect = 'DissolveInEffect',
  BlindIn = 'BlindIn',
  RippleInEffect = 'RippleInEffect',
  RotationFadeIn = 'RotationFadeIn',
  WipeDropIn = 'WipeDropIn',
  InchingScaleIn = 'InchingScaleIn',
  JumpIn = 'JumpIn',
  WhirlFadeIn = 'WhirlFadeIn',
  SpiralScaleIn = 'SpiralScaleIn',
  Drop = 'Drop',
  WhirlIn = 'WhirlIn',
  RotationIn = 'RotationIn',
  Curve = 'Curve',
  Line = 'Line',
  Flicker = 'Flicker',
  Shake = 'Shake',
  Heartbeat = 'Heartbeat',
  Bounce = 'Bounce',
  Wave = 'Wave',
  RotationEmphasis = 'RotationEmphasis',
  Zoom = 'Zoom',
  Reversal = 'Reversal',
  Transparency = 'Transparency',
  FadeOut = 'FadeOut',
  DiagonalWipeOut = 'DiagonalWipeOut',
  TranslateOut = 'TranslateOut',
  TranslateFadeOut = 'TranslateFadeOut',
  ScaleOut = 'ScaleOut',
  RandomizedLinesOutEffect = 'RandomizedLinesOutEffect',
  DissolveOutEffect = 'DissolveOutEffect',
  RippleOutEffect = 'RippleOutEffect',
  JumpOut = 'JumpOut',
  WhirlFadeOut = 'WhirlFadeOut',
  SpiralScaleOut = 'SpiralScaleOut',
}

export enum AnimationCategory {
  /** Hidden until the animation plays. */
  Appearance = 'Appearance',
  /** Hidden after it. */
  Disappearance = 'Disappearance',
  /** Shown all the time. */
  Emphasis = 'Emphasis',
}

export enum AnimationTrigger {
  /** A new step. */
  Click = 'Click',
  /** Together with the animation before it. */
  Before = 'Before',
  /** When the group before it has finished. */
  After = 'After',
}

export enum AnimationDirection {
  Horizontal = 'Horizontal',
  Vertical = 'Vertical',
}

export enum AnimationMagnitude {
  Weak = 'Weak',
  Medium = 'Medium',
  Strong = 'Strong',
}

export enum AnimationEffect {
  In = 'In',
  Out = 'Out',
}

export enum SlideTransitionType {
  None = '',
  Fade = 'Fade',
  SlideTo = 'SlideTo',
  Circle = 'Circle',
  LineReveal = 'LineReveal',
  RandomizedLines = 'RandomizedLines',
  Dissolve = 'Dissolve',
}

/** States of a slide transition. */
export enum AnimationPlayStatus {
  reset = 'reset',
  playing = 'playing',
  end = 'end',
}

/** States of an element's animation. */
export enum ElementAnimationPlayStatus {
  /** While editing: the element as it is, without any effect. */
  empty = 'empty',
  reset = 'reset',
  playing = 'playing',
  end = 'end',
}

export enum AnimationPlayDirection {
  next = 'next',
  prev = 'prev',
}

/** For each trigger element, by stored id, the step it has reached. */
export type TriggerPositions = Record<string, number>

/** Plays the animations of elements and the transitions between slides. Slide and element ids are model ids. */
export interface IAnimationService {
  /** What is marked on the stage while animations are edited. */
  readonly animation: AnimationEditorState
  readonly slidePlayer: SlideTransitionPlayer

  init(): void
  refresh(): void
  /** False only when the element's first animation lets it appear. */
  getElementInitialVisibility(element: ElementModel): boolean
  /** The element's own animations and how far they are. */
  getElementEntries(element: ElementModel): AnimationPlayEntry[]
  /** Of the current slide by default. Empty when the slide was never shown; the queues are the service's own. */
  getElementAnimationCollection(slideId?: string): Partial<SlideAnimationCollection>
  getAnimationData(): SlideAnimationCollection | undefined
  /** Call it after every edit of the current slide's animations. */
  updateAniDataCollection(): void

  /** True when the slide stays, false when it was changed. */
  playNext(): Promise<boolean>
  playPrev(): Promise<boolean>
  /** Takes the stored id of the clicked element. */
  playTriggerAni(triggerElementId: string): void
  gotoSwitchAni(index: number): void
  gotoElementAni(positions: TriggerPositions): void
  getSwitchAnimationIndex(): { index: number }
  getElementAnimationIndex(): { index: TriggerPositions }
  /** No step is left to play backwards on this slide. */
  getPrevPlayDone(): boolean
  getNextPlayDone(): boolean

  previewElemAnimation(animationId: string, callback?: () => void): void
  previewAllSwitchAnimation(onStep?: (entries: AnimationPlayEntry[]) => void, onDone?: () => void): void
  cancelPreviewAllSwitchAnimation(): void
  cancelPreviewElementAnimation(animationId: string): void
  previewSlideAnimation(callback?: () => void): void
  cancelPreviewSlideAnimation(): void
  getSlideAnimation(slideId: string): {
    animationType: string
    duration: number
    orientation?: string | number
  }

  onSlideAniChange: Event<SlideTransitionChange>
  onStatusChange: Event<AnimationPlayEntry[]>
  onElemTriggerAni: Event<{ index: TriggerPositions }>
  onSwitchAniChange: Event<{ index: number }>
  onAnimationCollectionChange: Event<void>
}
export const IAnimationService: ServiceId<IAnimationService> = Symbol('IAnimationService')
