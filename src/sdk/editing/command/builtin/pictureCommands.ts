import { orvuDepsContainer } from '../../../kernel/di/container'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { Command } from '../../../kernel/ids/ICommandService'
import { IComponentService } from '../../../kernel/ids/IComponentService'
import { IEditPictureService } from '../../../kernel/ids/IEditPictureService'

export class InsertPictureCommand implements Command {
  /** `images` as the creator of pictures takes them. */
  async execute({ images = [] }: { images?: object[] } = {}) {
    const slideId = serviceAccessor.stageService.getCurrSlideId()
    const { creator } = await orvuDepsContainer.get(IComponentService).getComponent('Picture')
    if (!creator) throw new Error('The component "Picture" has no creator.')
    const pictures = await Promise.all(images.map((image) => creator(image)))
    serviceAccessor.slideService.addElements(pictures, slideId, false)
  }
}

/** Marks the picture of the current slide. */
export class InsertTagCommand implements Command {
  execute(source = '') {
    orvuDepsContainer.get(IEditPictureService).setTag(serviceAccessor.stageService.getCurrSlideId(), source)
  }
}
