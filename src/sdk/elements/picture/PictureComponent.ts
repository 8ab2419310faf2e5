import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { pictureCreator } from './pictureCreator'
import { PictureDataOperator } from './PictureDataOperator'
import { PictureExtApi } from './PictureExtApi'
import { pictureLocale } from './pictureLocale'
import { PictureModel } from './PictureModel'
import {
  EllipseSaveInfoParser,
  PictureSaveInfoParser,
  PictureStyleSaveInfoParser,
  RectangleSaveInfoParser,
} from './pictureParsers'
import { PicturePureRenderer } from './view/PicturePureRenderer'
import { PictureRenderer } from './view/PictureRenderer'

export const PictureComponent: ComponentDescriptor = {
  type: 'Picture',
  model: PictureModel,
  renderer: PictureRenderer,
  pureRenderer: PicturePureRenderer,
  creator: pictureCreator,
  locale: pictureLocale,
  saveInfoParser: [PictureSaveInfoParser, RectangleSaveInfoParser, EllipseSaveInfoParser, PictureStyleSaveInfoParser],
  dataOperator: PictureDataOperator,
  extApiCreator: PictureExtApi,
}
