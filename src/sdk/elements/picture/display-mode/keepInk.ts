import { orvuDepsContainer } from '../../../kernel/di/container'
import { IEditPictureService } from '../../../kernel/ids/IEditPictureService'
import { ISketchpadService } from '../../../kernel/ids/ISketchpadService'
import { IStageService } from '../../../kernel/ids/IStageService'

/** The grid shows the current slide's picture with the ink that it has now. */
export async function keepInk() {
  const slideId = orvuDepsContainer.get(IStageService).getCurrSlideId()
  const ink = await orvuDepsContainer.get(ISketchpadService).extractPainting()
  orvuDepsContainer.get(IEditPictureService).setSketchpads(slideId, ink)
}
