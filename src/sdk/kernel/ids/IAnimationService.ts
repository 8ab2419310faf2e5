import type { SlideTransitionChange, SlideTransitionPlayer } from '../../animation/players/SlideTransitionPlayer'
import type { AnimationPlayEntry, SlideAnimationCollection } from '../../animation/queue/SlideAnimationCollection'
import type { AnimationEditorState } from '../../animation/service/AnimationEditorState'
import type { ElementModel } from '../../model/ElementModel'
import type { Event } from '../base/Emitter'
import type { ServiceId } from '../di/container'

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
