import { orvuDepsContainer } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { IEditPictureService } from '../../kernel/ids/IEditPictureService'
import { ISketchpadService } from '../../kernel/ids/ISketchpadService'

/** The grid shows the current slide's picture with the ink that it has now. */
export async function keepInk() {
  const slideId = serviceAccessor.stageService.getCurrSlideId()
  const ink = await orvuDepsContainer.get(ISketchpadService).extractPainting()
  orvuDepsContainer.get(IEditPictureService).setSketchpads(slideId, ink)
}
