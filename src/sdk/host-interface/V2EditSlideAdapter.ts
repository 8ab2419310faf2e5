import { recordStep } from '../editing/history/recordStep'
import type { SaveRecord } from '../kernel/base/SaveRecord'
import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IModelService } from '../kernel/ids/IModelService'
import { ISlideService, type SlideEditablePropertyKey, type SlidePropertyChange } from '../kernel/ids/ISlideService'
import type { ElementModel } from '../model/ElementModel'

export const IEditSlide: ServiceId<V2EditSlideAdapter> = Symbol('IEditSlide')

export interface SlideProperties<Property> {
  slideId: string
  properties: Property[]
}

@injectable()
export class V2EditSlideAdapter {
  constructor(
    @inject(ISlideService) private slideService: ISlideService,
    @inject(IModelService) private modelService: IModelService,
  ) {}

  getEditableProperty(wanted: SlideProperties<`${SlideEditablePropertyKey}`>[]): SaveRecord[] {
    return wanted.map(({ slideId, properties }) => this.slideService.getEditableProperty(properties, slideId))
  }

  /**
   * A background is given as {backgroundColor, backgroundImage}; the host finds the brush made of it in its place, and
   * may give that to other slides.
   */
  async setEditableProperty(changes: SlideProperties<SlidePropertyChange>[], callback?: () => void) {
    const backgrounds = changes.flatMap(
      ({ properties }) => properties.find(({ property }) => property === 'background') ?? [],
    )
    await Promise.all(
      backgrounds.map(async (change) => {
        if (change.value._type) return
        const { backgroundColor, backgroundImage } = change.value
        change.value = await this.slideService.createBackground(backgroundColor, backgroundImage)
      }),
    )
    recordStep(() => {
      for (const { slideId, properties } of changes) this.slideService.setEditableProperty(properties, slideId)
      callback?.()
    })
  }

  getCurrentSlideElementModels(): ElementModel[] {
    return this.slideService.getElementIds().flatMap((id) => this.modelService.getModelSync(id) ?? [])
  }

  /** The slide's own elements, then the stage's. */
  getCurrentSlideElementIds(): string[] {
    return this.slideService.getElementIds()
  }
}
