import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { richTextSaveInfoCreator, type NewRichText } from '../../text-layer/richTextSaveInfoCreator'
import type { TextRecord } from './textRecords'

/** What a new text is made of, beside the fields that all elements have. */
export interface NewText extends NewRichText, SaveRecord {
  /** Whether the text is edited as soon as it is shown. */
  isEditing?: boolean
}

/** The box grows around the text once it is shown. */
export function textCreator(options: NewText = {}): TextRecord {
  return {
    ...ElementSaveInfoCreator({ width: 0, height: 0, ...options }),
    ...(options.isEditing && { isDefaultEditing: true }),
    richText: richTextSaveInfoCreator(options),
    _type: 'Text',
  }
}
