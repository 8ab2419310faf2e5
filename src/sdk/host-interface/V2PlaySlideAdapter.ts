import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IAnimationService } from '../kernel/ids/IAnimationService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'

export const IPlaySlide: ServiceId<V2PlaySlideAdapter> = Symbol('IPlaySlide')

@injectable()
export class V2PlaySlideAdapter {
  constructor(
    @inject(IStageService) private stageService: IStageService,
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IAnimationService) private animationService: IAnimationService,
  ) {}

  /** The element's name in lists, such as "text2". */
  getElementAlias(elementId: string): string {
    return this.animationService.animation.getElementAlias(elementId)
  }

  /** An unknown slide leads to the first one. */
  goto({ pageId }: { pageId: string }) {
    this.stageService.jumpSlideById(pageId)
  }

  /** -1 fits the slide to the stage. */
  setSlideZoom(ratio: number) {
    this.slideService.setSlideZoom(ratio)
  }
}
