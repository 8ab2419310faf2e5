import type { ComponentDescriptor } from '../../../kernel/ids/ComponentDescriptor'
import { pictureToolCreator, PictureToolModel } from '../tool/PictureToolModel'
import { MattingRenderer } from './MattingRenderer'

/** Thumbnails leave the tool out. */
export const MattingComponent: ComponentDescriptor = {
  type: 'Matting',
  model: PictureToolModel,
  renderer: MattingRenderer,
  creator: pictureToolCreator('Matting'),
}
