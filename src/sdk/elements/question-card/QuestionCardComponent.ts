/*
 * Gathers what the kernel needs for question cards in one descriptor: model, two renderers,
 * creator and the parser of saved cards.
 */
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { boolean, nested, number, text } from '../../save-info/FieldsParser'
import { UriParser } from '../../save-info/links/UriParser'
import { elementParser } from '../elementParser'
import { questionCardCreator } from './questionCardCreator'
import { QuestionCardModel } from './QuestionCardModel'
import { QuestionCardPureRenderer, QuestionCardRenderer } from './QuestionCardRenderer'

/**
 * The four sources are the pictures that the controller measures in `init`. `isReadyExpand` isn't
 * among these fields, as the controller sets it anew after measuring.
 */
const QuestionCardSaveInfoParser = elementParser('QuestionCard', {
  questionSource: nested(UriParser),
  optionSource: nested(UriParser),
  answerSource: nested(UriParser),
  analysisSource: nested(UriParser),
  questionTypeName: text,
  isCollapsed: boolean,
  scaleRatio: number(),
  imageScale: number(),
})

/**
 * The type has to match the name given to the parser above.
 */
export const QuestionCardComponent: ComponentDescriptor = {
  type: 'QuestionCard',
  model: QuestionCardModel,
  renderer: QuestionCardRenderer,
  pureRenderer: QuestionCardPureRenderer,
  creator: questionCardCreator,
  saveInfoParser: [QuestionCardSaveInfoParser],
}
