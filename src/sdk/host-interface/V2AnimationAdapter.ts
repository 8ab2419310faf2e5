import type { Animation } from '../animation/records/AnimationSaveInfoParser'
import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IAnimationService } from '../kernel/ids/IAnimationService'
import { IModelService } from '../kernel/ids/IModelService'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISlideService } from '../kernel/ids/ISlideService'

export const IAnimation: ServiceId<V2AnimationAdapter> = Symbol('IAnimation')

/** Previews animations, and marks on the stage which ones are being edited. */
@injectable()
export class V2AnimationAdapter {
  constructor(
    @inject(IAnimationService) private animationService: IAnimationService,
    @inject(IModelService) private modelService: IModelService,
    @inject(ISelectionService) private selectionService: ISelectionService,
    @inject(ISlideService) private slideService: ISlideService,
  ) {}

  previewElementAnimation(...args: Parameters<IAnimationService['previewElemAnimation']>) {
    this.animationService.previewElemAnimation(...args)
  }

  cancelPreviewElementAnimation(animationId: string) {
    this.animationService.cancelPreviewElementAnimation(animationId)
  }

  cancelPreviewAllSwitchAnimation() {
    this.animationService.cancelPreviewAllSwitchAnimation()
  }

  previewSlideAnimation(callback?: () => void) {
    this.animationService.previewSlideAnimation(callback)
  }

  cancelPreviewSlideAnimation() {
    this.animationService.cancelPreviewSlideAnimation()
  }

  previewAllSwitchAnimation(...args: Parameters<IAnimationService['previewAllSwitchAnimation']>) {
    this.animationService.previewAllSwitchAnimation(...args)
  }

  getSlideAnimation(slideId: string) {
    return this.animationService.getSlideAnimation(slideId)
  }

  getSlideAnimationList() {
    return this.animationService.animation.getSlideAnimationList()
  }

  getElementAnimationList() {
    return this.animationService.animation.getElementAnimationList()
  }

  getElementAnimations(elementId: string): Animation[] {
    return (this.modelService.getModelSync(elementId)?.data.get('animations') ?? []) as Animation[]
  }

  getElementAnimationCollection() {
    return this.animationService.getElementAnimationCollection()
  }

  switchAnimationNumberMark(isShown: boolean) {
    this.animationService.animation.switchAnimationNumberMark(isShown)
  }

  switchAnimationAlias(isShown: boolean) {
    this.animationService.animation.switchAnimationAlias(isShown)
  }

  setHoverElement(elementId?: string) {
    this.animationService.animation.setHoverElement(elementId)
  }

  getActAnimations(): string[] {
    return this.animationService.animation.getActAnimations()
  }

  /** Selects the elements of the animations too. */
  setActiveAnimations(animationIds: string[]) {
    const elementIds = this.slideService
      .getElementIds()
      .filter((id) => this.getElementAnimations(id).some((animation) => animationIds.includes(animation.id)))
    // Selecting an element makes all its animations the active ones, so the wanted ones come last.
    this.selectionService.setSelectedElementIds(elementIds)
    this.setActAnimations(animationIds)
  }

  setActAnimations(animationIds: string[]) {
    this.animationService.animation.setActiveAnimationsFromSDK(animationIds)
  }
}
