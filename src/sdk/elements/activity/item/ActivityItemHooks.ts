import { Emitter } from '../../../kernel/base/Emitter'
import type { ActivityItemAction, AnimationEndEvent } from './activityItemActions'

/** What is to happen when the animation or the glide of an item has ended. */
export class ActivityItemHooks {
  private animationEnd = new Emitter<AnimationEndEvent>()
  private readonly transitionEnd = new Emitter()
  private readonly animatedTypes = new Set<ActivityItemAction>()

  /** Runs once. When an action is repeated before it has ended, what waited for its end is dropped. */
  registerAnimation(type: ActivityItemAction, hook: (event: AnimationEndEvent) => void) {
    if (this.animatedTypes.has(type)) this.animationEnd.dispose()
    this.animatedTypes.add(type)
    this.animationEnd.event(hook)
  }

  /** Takes the place of the hook of the action before. Runs at the end of each transition. */
  registerTranslation(hook?: () => void) {
    this.transitionEnd.dispose()
    if (hook) this.transitionEnd.event(hook)
  }

  afterAnimation(event: AnimationEndEvent) {
    const ended = this.animationEnd
    // Hooks may begin the next action.
    this.animationEnd = new Emitter()
    ended.fire(event)
  }

  afterTranslation() {
    this.transitionEnd.fire()
  }
}
