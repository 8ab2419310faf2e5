import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { uuid } from '../../kernel/utils/uuid'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { questionBlockHeight, questionCardLayout, type PictureLink } from './questionCardLayout'

export interface NewQuestionCard extends SaveRecord {
  questionSource: PictureLink
  optionSource?: PictureLink
  answerSource: PictureLink
  analysisSource?: PictureLink
  questionTypeName: string
  isCollapsed: boolean
  imageScale: number
}

export async function questionCardCreator(fields: NewQuestionCard): Promise<SaveRecord> {
  return {
    ...ElementSaveInfoCreator({}),
    ...fields,
    // Tells other programs what to do with a card that they can't show.
    saveInfoMetadata: { importanceLevel: 'Important', supportsFallback: true },
    tag: '',
    id: uuid(),
    width: questionCardLayout.width,
    height: await questionBlockHeight(fields.questionSource, fields.optionSource),
    scaleRatio: 1,
    _type: 'QuestionCard',
  }
}
