import type { ComponentDescriptor } from '../../../core/registry/ComponentDescriptor'
import { cropPictureCreator, CropPictureModel } from './CropPictureModel'
import { CropPictureRenderer } from './CropPictureRenderer'

/** The cropping tool is an element of its own, which lives in memory only. Thumbnails leave it out. */
export const CropPictureComponent: ComponentDescriptor = {
  type: 'CropPicture',
  model: CropPictureModel,
  renderer: CropPictureRenderer,
  creator: cropPictureCreator,
}
