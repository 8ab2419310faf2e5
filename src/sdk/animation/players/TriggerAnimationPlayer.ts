/*
 * Keeps a position for each trigger in the slide's collection, next to one status held here that
 * decides what a click does. From "reset" a click plays the step at the trigger's index, from
 * "playing" it puts that step at its end, and from "end" it starts the queue over at step 0. Both
 * values are written together when a step starts, finishes or restarts, and a step that is over
 * moves the position behind it. A collection has to be set before clicks or jumps have an effect.
 */
import { Emitter } from '../../kernel/base/Emitter'
import type { TriggerPositions } from '../../kernel/ids/IAnimationService'
import { collectSlideAnimations } from '../queue/animationQueues'
import type { AnimationQueue, PlayStatus, SlideAnimationCollection } from '../queue/SlideAnimationCollection'
import { animationAudioPlayer } from './AnimationAudioPlayer'
import { AnimationPlayer } from './AnimationPlayer'
import { positionFor } from './ElementAnimationPlayer'

/**
 * Plays what clicks on elements start. One state counts for all triggers of a slide: a click on one while another
 * plays finishes the clicked one's step without playing it.
 */
export class TriggerAnimationPlayer extends AnimationPlayer {
  private triggerAniChange = new Emitter<{ index: TriggerPositions }>()
  private state: PlayStatus = 'empty'
  onElemTriggerAni = this.triggerAniChange.event

  constructor() {
    super(0)
  }

  updateAnimationData(collection?: SlideAnimationCollection) {
    const { status } = collection?.switch.playStatus ?? { status: 'empty' }
    this.animationData = collection
    // The main sequence may have started by itself, but no trigger has.
    this.state = status === 'playing' ? 'reset' : status
  }

  /** `triggerId`: the stored id of the clicked element. */
  playTriggerAni(triggerId: string) {
    const trigger = this.animationData?.elements[triggerId]
    if (!trigger) return
    if (trigger.queue.length > 0) this.advance(trigger)
    // `advance` writes the new position before its first await, so listeners get a count that
    // includes the step just started.
    this.triggerAniChange.fire(this.getElementAnimationIndex())
  }

  private advance(trigger: AnimationQueue) {
    // "empty" matches no branch, so a click then leaves the position as it is.
    if (this.state === 'reset') void this.playStep(trigger)
    else if (this.state === 'playing') this.finishStep(trigger)
    else if (this.state === 'end') this.restart(trigger)
  }

  private async playStep(trigger: AnimationQueue) {
    const { index } = trigger.playStatus
    const groups = this.presentOnly(trigger.queue[index].series)
    animationAudioPlayer.stopAll()
    // Written before the groups are awaited, so a second click during the step reaches
    // `finishStep` instead of starting the step again.
    this.updatePlayState(trigger, index, 'playing')
    for (const group of groups) this.emitAll(group, 'reset')
    await this.playGroups(groups, () => {})
    this.moveBehind(trigger, index)
  }

  private finishStep(trigger: AnimationQueue) {
    const { index } = trigger.playStatus
    const animations = this.presentOnly(trigger.queue[index].series).flat()
    this.removePlayingAni(animations)
    this.emitAll(animations, 'end')
    for (const animation of animations) this.leaveAtEnd(animation)
    this.moveBehind(trigger, index)
  }

  private restart(trigger: AnimationQueue) {
    this.updatePlayState(trigger, 0, 'reset')
    void this.playStep(trigger)
  }

  private updatePlayState(trigger: AnimationQueue, index: number, status: PlayStatus) {
    trigger.playStatus = { index, status }
    this.state = status
  }

  private moveBehind(trigger: AnimationQueue, index: number) {
    // With two steps, finishing step 0 gives index 1 and "reset", finishing step 1 gives index 1
    // and "end". The index thus stays within the queue.
    if (index === trigger.queue.length - 1) this.updatePlayState(trigger, index, 'end')
    else this.updatePlayState(trigger, index + 1, 'reset')
  }

  /** For each trigger the steps started or done: `gotoElementAni` takes them back. */
  getElementAnimationIndex() {
    const triggers = Object.entries(this.animationData?.elements ?? {})
    const started = triggers.map(
      ([
        id,
        {
          queue,
          playStatus: { index, status },
        },
      ]) => {
        // For two steps: "playing" at 0 counts 1, "reset" at 1 counts 1, "end" at 1 counts 2.
        const hasStarted = status === 'playing' || (status === 'end' && index === queue.length - 1)
        return [id, hasStarted ? index + 1 : index]
      },
    )
    return { index: Object.fromEntries(started) as TriggerPositions }
  }

  gotoElementAni(positions: TriggerPositions) {
    if (!this.animationData) return
    for (const [id, index] of Object.entries(positions)) {
      const trigger = this.animationData.elements[id]
      if (trigger) trigger.playStatus = positionFor(index, trigger.queue.length)
    }
    this.forceEmitChange(collectSlideAnimations(this.animationData))
  }

  /** The slide was left. */
  resetPlaying() {
    const running = this.getPlayingAni()
    this.clearPlayingEffect()
    for (const animation of running) {
      this.leaveAtStart(animation)
      const trigger = this.animationData?.elements[animation.triggerSource ?? '']
      // The index isn't moved on, so the step that was cut off doesn't count as done.
      if (trigger) trigger.playStatus = { ...trigger.playStatus, status: 'reset' }
    }
  }
}
