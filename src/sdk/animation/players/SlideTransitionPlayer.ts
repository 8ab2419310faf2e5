import { Emitter } from '../../kernel/base/Emitter'
import type { AnimationPlayDirection, AnimationPlayStatus } from '../../kernel/constants/animationEnums'
import { orvuDepsContainer } from '../../kernel/di/container'
import { ticksToSeconds } from '../../kernel/effects/ticks'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IInitDataService } from '../../kernel/ids/IInitDataService'
import { IStageService, type BeforeSwitchEvent } from '../../kernel/ids/IStageService'
import { transitionOf, type SlideTransition } from './slideTransition'

type Direction = `${AnimationPlayDirection}`

/** The transition to draw, and how far it is. */
export interface SlideTransitionChange {
  animationData: SlideTransition
  /** Model id of the slide that leaves; empty when there is none. */
  lastSlideId: string
  status: `${AnimationPlayStatus}`
  /** "prev" is drawn reversed. */
  direction: Direction
}

/** Plays the transition between two slides, and says when the slide's own animations may begin. */
export class SlideTransitionPlayer {
  private playingAni?: { change: SlideTransitionChange; timerId: ReturnType<typeof setTimeout> }
  private announcement?: ReturnType<typeof setTimeout>
  /** Until the first slide is shown, and while the courseware is being replaced. */
  private ignoreSlideSwitch = true
  private stageService = orvuDepsContainer.get(IStageService)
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

  /** The slide that leaves is gone at once. */
  clearPlayingEffect() {
    const { change, timerId } = this.playingAni ?? {}
    clearTimeout(timerId)
    clearTimeout(this.announcement)
    this.playingAni = undefined
    if (change) this.change.fire({ ...change, status: 'end' })
  }

  private followSwitch({ currIdx, nextIdx }: BeforeSwitchEvent) {
    if (this.ignoreSlideSwitch || this.isEditMode) return
    this.clearPlayingEffect()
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
    const animationData = transitionOf(slideIds[direction === 'next' ? enteredIndex : leftIndex])
    const leftId = slideIds[leftIndex] ?? ''
    // The courseware may have opened on a later slide, before the one ahead of it was read.
    const lastSlideId = orvuDepsContainer.get(IInitDataService).isStandIn(leftId) ? '' : leftId
    this.play({ animationData, lastSlideId, status: 'playing', direction }, () => this.announceEnd())
  }

  private play(change: SlideTransitionChange, onEnd: () => void) {
    this.change.fire(change)
    if (!change.animationData.transitionKey) return onEnd()
    const end = () => {
      this.clearPlayingEffect()
      onEnd()
    }
    const timerId = setTimeout(end, ticksToSeconds(change.animationData.duration) * 1000)
    this.playingAni = { change, timerId }
  }

  /** On a later turn: the stage may only be about to change the slide. */
  private announceEnd() {
    this.announcement = setTimeout(() => this.slideAniEnd.fire())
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
    this.clearPlayingEffect()
    if (isSameWay) this.announceEnd()
    else turnBack()
    return isSameWay
  }

  previewSlideAnimation({
    lastSlideId,
    callback,
    ...transition
  }: SlideTransition & { lastSlideId: string; callback?: () => void }) {
    this.clearPlayingEffect()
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
  }
}
