import { withMembers } from '../../editing/group/withMembers'
import { Emitter } from '../../kernel/base/Emitter'
import { AnimationCategory } from '../../kernel/constants/animationEnums'
import { orvuDepsContainer } from '../../kernel/di/container'
import { toAnimationChanges } from '../../kernel/effects/animationSteps'
import { ticksToMilliseconds } from '../../kernel/effects/ticks'
import { IElementService } from '../../kernel/ids/IElementService'
import { IHistoryService } from '../../kernel/ids/IHistoryService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IWidgetService } from '../../kernel/ids/IWidgetService'
import type { AnimationPlayEntry, PlayStatus, SlideAnimationCollection } from '../queue/SlideAnimationCollection'
import type { Animation } from '../records/AnimationSaveInfoParser'
import { animationAudioPlayer } from './AnimationAudioPlayer'

/**
 * Runs single animations and tells of them by status lists. A stopped animation never goes on: whoever waits for it,
 * such as the step that it belongs to, waits for ever and is forgotten.
 */
export abstract class AnimationPlayer {
  protected animationData?: SlideAnimationCollection
  protected elementService = orvuDepsContainer.get(IElementService)
  protected widgetService = orvuDepsContainer.get(IWidgetService)
  private slideService = orvuDepsContainer.get(ISlideService)
  private modelService = orvuDepsContainer.get(IModelService)
  private historyService = orvuDepsContainer.get(IHistoryService)
  private statusChange = new Emitter<AnimationPlayEntry[]>()
  /** What the running animations wait for. */
  private timers = new Map<string, ReturnType<typeof setTimeout>>()
  /** Of the running step, those that have started, each with its latest status. */
  private playingAni = new Map<string, AnimationPlayEntry>()

  onStatusChange = this.statusChange.event

  /** `restartGapMs`: how long a repeated animation rests before each run. */
  constructor(private restartGapMs: number) {}

  getAnimationData() {
    return this.animationData
  }

  protected forceEmitChange(entries: AnimationPlayEntry[]) {
    this.statusChange.fire(entries)
  }

  protected emitAll(animations: readonly Animation[], status: PlayStatus) {
    this.forceEmitChange(toAnimationChanges([animations], status))
  }

  /** Runs the groups one after another, and the animations of each together. */
  protected async playGroups(groups: readonly Animation[][], onGroup: () => void) {
    for (const group of groups) {
      this.prepare(group)
      onGroup()
      await Promise.all(group.map((animation) => this.playOnElement(animation)))
    }
    this.removePlayingAni(groups.flat())
  }

  /** They count as running from now on, also while they wait for their delay. */
  protected prepare(animations: readonly Animation[]) {
    for (const animation of animations) this.setPlayingAni(animation, 'reset')
  }

  private async playOnElement(animation: Animation) {
    const { id, delay, category, targetId = '' } = animation
    if (delay) await this.wait(id, ticksToMilliseconds(delay))
    this.widgetService.toggleWidgetDisplay(false, targetId)
    if (category === AnimationCategory.Disappearance) this.showTarget(animation, false)
    await this.runEffect(animation)
    this.widgetService.toggleWidgetDisplay(true, targetId)
    this.leaveAtEnd(animation)
    this.tell(animation, 'end')
  }

  /** Shows the effect without a trace on the element. */
  protected async previewOnElement(animation: Animation) {
    if (animation.delay) await this.wait(animation.id, ticksToMilliseconds(animation.delay))
    await this.runEffect(animation)
    this.tell(animation, 'empty')
  }

  private async runEffect(animation: Animation) {
    const { id, duration, repeatBehavior, animationAudio } = animation
    void animationAudioPlayer.play(animationAudio)
    const isRepeated = repeatBehavior > 1
    for (let run = 0; run === 0 || run < repeatBehavior; run++) {
      if (isRepeated) this.tell(animation, 'reset')
      if (isRepeated && this.restartGapMs) await this.wait(id, this.restartGapMs)
      this.tell(animation, 'playing')
      await this.wait(id, ticksToMilliseconds(duration))
    }
  }

  private wait(id: string, ms: number) {
    return new Promise<void>((resolve) => this.timers.set(id, setTimeout(resolve, ms)))
  }

  /** Tells of the whole step, so that an element with several running animations keeps them all. */
  private tell(animation: Animation, status: PlayStatus) {
    this.setPlayingAni(animation, status)
    this.forceEmitChange([...this.playingAni.values()])
  }

  private setPlayingAni(animation: Animation, status: PlayStatus) {
    this.playingAni.set(animation.id, { animationData: animation, status })
  }

  /** Those that run on stop where they are; their effects stay as they were last told. */
  protected removePlayingAni(animations: readonly Animation[]) {
    for (const { id } of animations) {
      clearTimeout(this.timers.get(id))
      this.timers.delete(id)
      this.playingAni.delete(id)
    }
  }

  clearPlayingEffect() {
    for (const timer of this.timers.values()) clearTimeout(timer)
    this.timers.clear()
    this.playingAni.clear()
  }

  protected getPlayingAni(): Animation[] {
    return [...this.playingAni.values()].map(({ animationData }) => animationData)
  }

  /** Elements may have been deleted since the queues were made. */
  protected presentOnly(groups: readonly Animation[][]): Animation[][] {
    const present = new Set(withMembers(this.slideService.getElementIds(), this.modelService))
    return groups
      .map((group) => group.filter(({ elementId, targetId }) => present.has(elementId ?? targetId ?? '')))
      .filter((group) => group.length > 0)
  }

  protected leaveAtEnd(animation: Animation) {
    this.showTarget(animation, animation.category !== AnimationCategory.Disappearance)
  }

  protected leaveAtStart(animation: Animation) {
    this.showTarget(animation, animation.category !== AnimationCategory.Appearance)
  }

  /** Playing is no edit, even while the user is in the middle of one. */
  private showTarget({ targetId }: Animation, isShown: boolean) {
    if (targetId) this.historyService.doWithNotRecordAction(() => this.elementService.setElementShow(targetId, isShown))
  }
}
