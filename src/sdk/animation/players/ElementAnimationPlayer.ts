import { difference, union } from 'lodash-es'
import { Emitter } from '../../kernel/base/Emitter'
import { toAnimationChanges } from '../../kernel/effects/animationSteps'
import { collectSlideAnimations, findSlideAnimation } from '../queue/animationQueues'
import type { AnimationPlayEntry, PlayStatus, SlideAnimationCollection } from '../queue/SlideAnimationCollection'
import type { Animation } from '../records/AnimationSaveInfoParser'
import type { AnimationEditorState } from '../service/AnimationEditorState'
import { animationAudioPlayer } from './AnimationAudioPlayer'
import { AnimationPlayer } from './AnimationPlayer'

const RESTART_GAP_MS = 20

/**
 * Steps through a slide's main sequence, and previews animations while they are edited. Where it stands is kept in the
 * slide's collection, so a slide goes on where it was left.
 */
export class ElementAnimationPlayer extends AnimationPlayer {
  private elemAniChange = new Emitter<{ index: number }>()
  /** Of the running previews, also what waits for its turn. Its elements may be hidden until then. */
  private previewed: Animation[] = []
  onSwitchAniChange = this.elemAniChange.event

  constructor(private editAnimation: AnimationEditorState) {
    super(RESTART_GAP_MS)
  }

  updateAnimationData(collection?: SlideAnimationCollection) {
    this.animationData = collection
  }

  private get position() {
    return this.animationData?.switch.playStatus ?? { index: 0, status: 'empty' }
  }

  private get stepCount() {
    return this.animationData?.switch.queue.length ?? 0
  }

  private updatePlayState(index: number, status: PlayStatus) {
    if (this.animationData) this.animationData.switch.playStatus = { index, status }
  }

  /** The groups of a step, without elements that are gone. */
  private groupsAt(index: number): Animation[][] {
    return this.presentOnly(this.animationData?.switch.queue[index]?.series ?? [])
  }

  /** True when a step was started. While editing there is nothing to step through. */
  async playNext(): Promise<boolean | undefined> {
    const { index, status } = this.position
    const nextIndex = this.firstStepFrom(index)
    if (nextIndex === undefined || status === 'end') return false
    if (status === 'empty') return undefined
    if (status === 'reset') {
      void this.playStep(nextIndex)
      return true
    }
    this.finishStep(index)
    this.moveBehind(index)
    if (index === this.stepCount - 1) return false
    void this.playNext()
    return true
  }

  /** Steps that have lost all their elements are passed over. */
  private firstStepFrom(start: number) {
    for (let index = start; index < this.stepCount; index++) if (this.groupsAt(index).length > 0) return index
    return undefined
  }

  private async playStep(index: number) {
    animationAudioPlayer.stopAll()
    await this.playGroups(this.groupsAt(index), () => {
      this.updatePlayState(index, 'playing')
      this.elemAniChange.fire({ index: index + 1 })
    })
    this.moveBehind(index)
  }

  /** All groups of the running step, those too that haven't started, are at their end at once. */
  private finishStep(index: number) {
    const animations = this.groupsAt(index).flat()
    this.removePlayingAni(animations)
    this.emitAll(animations, 'end')
    for (const animation of animations) this.leaveAtEnd(animation)
  }

  private moveBehind(index: number) {
    if (index === this.stepCount - 1) this.updatePlayState(index, 'end')
    else this.updatePlayState(index + 1, 'reset')
  }

  /** True when the position moved back. */
  async playPrev(): Promise<boolean | undefined> {
    const { index, status } = this.position
    if (status === 'empty') return undefined
    if (this.stepCount === 0 || (status === 'reset' && index === 0)) return false
    animationAudioPlayer.stopAll()
    this.resetStep(status === 'reset' ? index - 1 : index)
    return true
  }

  private resetStep(index: number) {
    const animations = this.groupsAt(index).flat()
    this.removePlayingAni(animations)
    // An element may vanish and come back: as it was before the first one counts.
    for (const animation of animations.toReversed()) this.leaveAtStart(animation)
    this.updatePlayState(index, 'reset')
    this.elemAniChange.fire({ index })
    this.emitAll(animations, 'reset')
  }

  /** The slide is in place. What doesn't wait for a click starts by itself. */
  playAfterSlideAni() {
    const { index, status } = this.position
    const first = this.animationData?.switch.queue[0]?.series[0]?.[0]
    if (index === 0 && status === 'reset' && first?.trigger !== 'Click') void this.playNext()
  }

  /** The slide is about to be left. */
  endPlayingAnimation() {
    const { index, status } = this.position
    animationAudioPlayer.stopAll()
    if (status !== 'playing') return
    this.finishStep(index)
    this.updatePlayState(index, 'end')
  }

  /** How many steps have started: `gotoSwitchAni` leads back to the same point. */
  getSwitchAnimationIndex() {
    const { index, status } = this.position
    const hasStarted = status === 'playing' || (status === 'end' && index === this.stepCount - 1)
    return { index: hasStarted ? index + 1 : index }
  }

  gotoSwitchAni(index: number) {
    if (!this.animationData) return
    this.animationData.switch.playStatus = positionFor(index, this.stepCount)
    this.forceEmitChange(collectSlideAnimations(this.animationData))
  }

  // Previews

  playElemAnimation(id: string, callback?: () => void) {
    const animation = this.animationData && findSlideAnimation(this.animationData, id)
    if (!animation) return
    // One that still runs would end this one early.
    if (this.getPlayingAni().some(({ id: playingId }) => playingId === id)) this.endAllAnimation()
    void this.previewSteps([[animation]], undefined, callback)
  }

  /** The groups of a step play together. */
  async previewAllSwitchAnimation(onStep?: (entries: AnimationPlayEntry[]) => void, onDone?: () => void) {
    const steps = this.animationData?.switch.queue.map(({ series }) => series.flat()) ?? []
    // One that still runs would end the effects of this one early.
    this.endAllAnimation()
    this.emitAll(steps.flat(), 'reset')
    await this.previewSteps(steps, onStep)
    onDone?.()
  }

  private async previewSteps(
    steps: Animation[][],
    onStep?: (entries: AnimationPlayEntry[]) => void,
    callback?: () => void,
  ) {
    this.beforeAnimationPreview(steps.flat())
    for (const animations of steps) {
      onStep?.(toAnimationChanges([animations], 'playing'))
      await this.previewAnimation(animations)
    }
    callback?.()
    this.afterAnimationPreview(steps.flat())
  }

  private async previewAnimation(animations: Animation[]) {
    animationAudioPlayer.stopAll()
    this.prepare(animations)
    this.emitAll(animations, 'reset')
    await Promise.all(animations.map((animation) => this.previewOnElement(animation)))
    this.removePlayingAni(animations)
  }

  cancelPreviewElementAnimation(id: string) {
    const animation = this.animationData && findSlideAnimation(this.animationData, id)
    if (animation) this.cancelPreview([animation])
  }

  endAllAnimation() {
    animationAudioPlayer.stopAll()
    this.cancelPreview(union(this.previewed, this.getPlayingAni()))
  }

  private cancelPreview(animations: Animation[]) {
    if (animations.length === 0) return
    this.removePlayingAni(animations)
    this.emitAll(animations, 'empty')
    this.afterAnimationPreview(animations)
  }

  private beforeAnimationPreview(animations: Animation[]) {
    this.previewed = union(this.previewed, animations)
    for (const { targetId = '' } of animations) {
      this.widgetService.toggleWidgetDisplay(false, targetId)
      this.elementService.fireElementStartAnimationPreview(targetId)
    }
    this.editAnimation.switchAnimationNumberMark(false)
    this.editAnimation.switchAnimationPreviewing(true)
  }

  private afterAnimationPreview(animations: Animation[]) {
    this.previewed = difference(this.previewed, animations)
    for (const { targetId = '' } of animations) {
      this.elementService.fireElementFinishAnimationPreview(targetId)
      this.widgetService.toggleWidgetDisplay(true, targetId)
    }
    this.editAnimation.switchAnimationNumberMark(true)
    this.editAnimation.switchAnimationPreviewing(false)
  }
}

/** Past the last step everything has played. */
export function positionFor(index: number, stepCount: number): { index: number; status: PlayStatus } {
  if (stepCount > 0 && index >= stepCount) return { index: stepCount - 1, status: 'end' }
  return { index: stepCount === 0 ? 0 : Math.max(0, index), status: 'reset' }
}
