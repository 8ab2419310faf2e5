/*
 * Finds the picture that a tool belongs to, by the id kept in the tool's data, and computes the
 * style that lays an element over the stage.
 */
import type { CSSProperties } from 'react'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { PictureModel } from '../PictureModel'
import type { PictureToolModel } from './PictureToolModel'

/** The picture may be gone by the time that the tool is used. */
export function pictureBelow({ data }: PictureToolModel) {
  const { modelService } = serviceAccessor
  const id = data.get('pictureId')
  // The model is asked for only if it exists, so callers must be ready for undefined.
  return modelService.isModelExist(id) ? modelService.getModelSync<PictureModel>(id) : undefined
}

export function coverOfStage({ data }: PictureToolModel): CSSProperties {
  const { slideService, stageService } = serviceAccessor
  // Offset and size are both converted to the slide's coordinates, in which the cover is laid out.
  const { x, y } = slideService.getPointInSlide(stageService.getOffset())
  return { left: x, top: y, ...slideService.getSizeInSlide(data.getIn('stageSize')) }
}
