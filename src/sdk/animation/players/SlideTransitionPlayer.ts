import type { SlideModel } from '../../core/slide/SlideModel'
import { Emitter } from '../../kernel/base/Emitter'
import { orvuDepsContainer } from '../../kernel/di/container'
import { ticksToSeconds } from '../../kernel/effects/ticks'
import type { AnimationPlayDirection, AnimationPlayStatus } from '../../kernel/ids/IAnimationService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IModelService } from '../../kernel/ids/IModelService'
import { IStageService, type BeforeSwitchEvent } from '../../kernel/ids/IStageService'

type Direction = `${AnimationPlayDirection}`

/** What a slide stores of its transition. `duration` is in ticks of 100 ns. */
export interface SlideTransition {
  transitionKey: string
  duration: number
}

/** The transition to draw, and how far it is. */
export interface SlideTransitionChange {
  animationData: SlideTransition
  /** Model id of the slide that leaves; empty when there is none. */
  lastSlideId: string
  status: `${AnimationPlayStatus}`
  /** "prev" is drawn reversed. */
  direction: Direction
}

export const noTransition: SlideTransition = { transitionKey: '', duration: 0 }

/** Plays the transition between two slides, and says when the slide's own animations may begin. */
export class SlideTransitionPlayer {
  private playingAni?: { change: SlideTransitionChange; timerId: ReturnType<typeof setTimeout> }
  /** Until the first slide is shown, and while the courseware is being replaced. */
  private ignoreSlideSwitch = true
  private stageService = orvuDepsContainer.get(IStageService)
  private modelService = orvuDepsContainer.get(IModelService)
  private isEditMode = orvuDepsContainer.get(IConfigService).isEditMode()
  private change = new Emitter<SlideTransitionChange>()
  private slideAniEnd = new Emitter()

  onSlideAniChange = this.change.event
  /** The slide is in place, also when it came without a transition. */
  onSlideAniEnd = this.slideAniEnd.event

  constructor() {
    this.stageService.beforeSlideSwitch((event) => this.followSwitch(event))
  }

  lockPlayer() {
    this.ignoreSlideSwitch = true
  }

  unlockPlayer() {
    this.ignoreSlideSwitch = false
  }

  getIsSlideAniPlaying() {
    return this.playingAni !== undefined
  }

  clearPlayingEffect() {
    clearTimeout(this.playingAni?.timerId)
    this.playingAni = undefined
  }

  private followSwitch({ currIdx, nextIdx }: BeforeSwitchEvent) {
    if (this.ignoreSlideSwitch || this.isEditMode) return
    this.stop()
    this.playBetween(currIdx, nextIdx)
  }

  /** Shows the current slide as if the one before it had just been left. */
  playCurrent() {
    const index = this.stageService.getCurrSlideIndex()
    this.playBetween(index - 1, index)
  }

  private playBetween(leftIndex: number, enteredIndex: number) {
    const slideIds = this.stageService.getSlideIds()
    const direction = leftIndex < enteredIndex ? 'next' : 'prev'
    // Going back takes back the transition by which the slide that leaves had come.
    const animationData = this.transitionOf(slideIds[direction === 'next' ? enteredIndex : leftIndex])
    const lastSlideId = slideIds[leftIndex] ?? ''
    this.play({ animationData, lastSlideId, status: 'playing', direction }, () => this.announceEnd())
  }

  private transitionOf(slideId: string | undefined): SlideTransition {
    if (!slideId) return noTransition
    try {
      const { transitionKey, duration = 0 } = this.modelService
        .getModelSync<SlideModel>(slideId)!
        .data.getSome(['transitionKey', 'duration'])
      return { transitionKey: transitionKey ?? '', duration }
    } catch {
      // The slide is still being parsed. It is shown as soon as it is there.
      return noTransition
    }
  }

  private play(change: SlideTransitionChange, onEnd: () => void) {
    this.change.fire(change)
    if (!change.animationData.transitionKey) return onEnd()
    const end = () => {
      this.stop()
      onEnd()
    }
    const timerId = setTimeout(end, ticksToSeconds(change.animationData.duration) * 1000)
    this.playingAni = { change, timerId }
  }

  private stop() {
    if (!this.playingAni) return
    const { change } = this.playingAni
    this.clearPlayingEffect()
    this.change.fire({ ...change, status: 'end' })
  }

  /** On a later turn: the stage may only be about to change the slide. */
  private announceEnd() {
    setTimeout(() => this.slideAniEnd.fire())
  }

  /** Ends the running transition. A backward one is followed by the way back; true when the slide stays. */
  playNext() {
    return this.cutShort('next', () => this.stageService.nextSlide())
  }

  playPrev() {
    return this.cutShort('prev', () => this.stageService.prevSlide())
  }

  private cutShort(direction: Direction, turnBack: () => void) {
    const isSameWay = this.playingAni?.change.direction === direction
    this.stop()
    if (isSameWay) this.announceEnd()
    else turnBack()
    return isSameWay
  }

  previewSlideAnimation({
    lastSlideId,
    callback,
    ...transition
  }: SlideTransition & { lastSlideId: string; callback?: () => void }) {
    this.stop()
    const change: SlideTransitionChange = {
      animationData: transition,
      lastSlideId,
      status: 'playing',
      direction: 'next',
    }
    this.play(change, () => callback?.())
  }

  cancelPreviewSlideAnimation() {
    this.clearPlayingEffect()
    this.change.fire({ animationData: noTransition, lastSlideId: '', status: 'end', direction: 'next' })
  }
}
