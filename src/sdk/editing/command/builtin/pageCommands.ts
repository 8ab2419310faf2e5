import type { IStageService } from '../../../kernel/ids/IStageService'
import { CostIndicator, perfIndicator } from '../../../kernel/monitor/perfIndicator'
import { BaseCommand } from '../BaseCommand'

/** Plays the next animation, or goes on to the next slide when none is left. */
export class NextStepCommand extends BaseCommand<IStageService> {
  execute(emit?: boolean) {
    return this.executor.next(emit)
  }
}

export class PrevStepCommand extends BaseCommand<IStageService> {
  execute(emit?: boolean) {
    return this.executor.prev(emit)
  }
}

/** Leaves out the animations of the slide. */
export class NextSlideCommand extends BaseCommand<IStageService> {
  execute() {
    perfIndicator.timeStart(CostIndicator.slideSwitch)
    this.executor.nextSlide()
  }
}

export class PrevSlideCommand extends BaseCommand<IStageService> {
  execute() {
    perfIndicator.timeStart(CostIndicator.slideSwitch)
    this.executor.prevSlide()
  }
}
