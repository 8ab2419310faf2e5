import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { DataOperator } from '../../kernel/ids/ComponentDescriptor'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { ClipboardHelper } from '../../text-engine/clipboard/ClipboardHelper'
import { generateRichText } from '../../text-layer/generateRichText'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { textCreator } from './textCreator'

/** Of texts that come from the clipboard. */
const pastedWidth = 500

function isEditingText(): boolean {
  const [id, ...others] = serviceAccessor.selectionService.getSelectedElementIds()
  return others.length === 0 && textEditorManager.isTextEditable(id)
}

export const TextDataOperator = {
  /** Part of a text becomes a text box in the middle of the slide, unless it is to go into the text being edited. */
  transformCopyData(data: SaveRecord): SaveRecord {
    const { isInnerText, ...fields } = data
    if (!isInnerText || isEditingText()) return data
    const text: SaveRecord = {
      ...ElementSaveInfoCreator({ width: pastedWidth, height: 0 }),
      ...fields,
      richText: generateRichText(fields.richText),
      _type: 'Text',
    }
    const slide = serviceAccessor.slideService.getSize()
    return { ...text, x: (slide.width - text.width) / 2, y: slide.height / 2 }
  },

  parseRichText: async (html: string) => ClipboardHelper.DigRichTextSaveInfo(html) ?? undefined,

  parsePlainText: async (text: string) => textCreator({ text, width: pastedWidth }),
} satisfies DataOperator
