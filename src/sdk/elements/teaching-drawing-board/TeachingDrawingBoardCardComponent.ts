import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { text } from '../../save-info/FieldsParser'
import { elementParser } from '../elementParser'
import { teachingDrawingBoardCardCreator } from './teachingDrawingBoardCardCreator'
import { teachingDrawingBoardCardLocale } from './teachingDrawingBoardCardLocale'
import { TeachingDrawingBoardCardModel } from './TeachingDrawingBoardCardModel'
import { TeachingDrawingBoardCardRenderer } from './TeachingDrawingBoardCardRenderer'

const TeachingDrawingBoardCardSaveInfoParser = elementParser('TeachingDrawingBoardCard', {
  displayUrl: text,
  title: text,
  editUrl: text,
  thumbUri: text,
})

export const TeachingDrawingBoardCardComponent: ComponentDescriptor = {
  type: 'TeachingDrawingBoardCard',
  model: TeachingDrawingBoardCardModel,
  renderer: TeachingDrawingBoardCardRenderer,
  pureRenderer: false,
  creator: teachingDrawingBoardCardCreator,
  locale: teachingDrawingBoardCardLocale,
  saveInfoParser: [TeachingDrawingBoardCardSaveInfoParser],
}
