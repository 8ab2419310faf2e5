import type { ComponentDescriptor } from '../../../kernel/ids/ComponentDescriptor'
import { pictureToolCreator, PictureToolModel } from '../tool/PictureToolModel'
import { CropPictureRenderer } from './CropPictureRenderer'

/** Thumbnails leave the cropping tool out. */
export const CropPictureComponent: ComponentDescriptor = {
  type: 'CropPicture',
  model: PictureToolModel,
  renderer: CropPictureRenderer,
  creator: pictureToolCreator('CropPicture'),
}
