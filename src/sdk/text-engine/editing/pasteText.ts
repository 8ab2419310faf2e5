import { ClipboardHelper } from '../clipboard/ClipboardHelper'
import type { DocumentManager } from './DocumentManager'
import type { TextArea } from './TextArea'
import { SaveInfoConverter } from '../saving/SaveInfoConverter'
import type { RichTextSaveInfo } from '../saving/saveRecords'
import type { SimpleSegment } from '../text/segments'
import type { RichTextProperty } from '../values/RichTextProperty'
import { TextEditorLogger } from '../values/TextEditorLogger'

type PasteTarget = Pick<TextArea, 'DocumentManager' | 'IsOnlyPastePlainText'>

/** Pastes at the selection or the caret. Gives the number of rich chars that were offered, 0 for plain text. */
export function PasteText(target: PasteTarget, event: ClipboardEvent): number {
  const { DocumentManager: documentManager } = target
  const segment = documentManager.GetEditSegment()
  const richText = target.IsOnlyPastePlainText ? null : readRichText(event)
  if (richText) return ParseRichText(documentManager, segment, richText)

  // A picture or a file has nothing to put in place of the selection. A text that a rule refuses still clears it.
  if (event.clipboardData?.getData('text/plain')) {
    documentManager.EditCharBySegment(segment, ClipboardHelper.DigPlainData(event), true)
  }
  return 0
}

/** What an editor of this engine copied, or else the markup of another program. */
function readRichText(event: ClipboardEvent): RichTextProperty | null {
  if (!ClipboardHelper.isRichText(event)) return ClipboardHelper.DigRichData(event)
  try {
    return ClipboardHelper.DigRichDataInner(event)
  } catch (error) {
    // A newer version may have effects and colours that this one doesn't know. The words are there as plain text, too.
    TextEditorLogger.log('readRichText: ', error)
    return null
  }
}

/** Inserts a saved text at the selection or the caret. */
export function ParseTextDirectly(target: PasteTarget, record: RichTextSaveInfo) {
  const { DocumentManager: documentManager } = target
  const segment = documentManager.GetEditSegment()
  if (target.IsOnlyPastePlainText) documentManager.EditCharBySegment(segment, record.text)
  else ParseRichText(documentManager, segment, SaveInfoConverter.ToRichTextSaveInfoToProperty(copyRichText(record)))
}

export function ParseRichText(
  documentManager: DocumentManager,
  segment: SimpleSegment,
  richText: RichTextProperty,
): number {
  const { RunProperties, CharObjects } = richText
  const offered = CharObjects.Count
  if (RunProperties.any()) documentManager.ReplaceSelectionWithRichTextProperty(segment, richText)
  else documentManager.EditCharsBySegment(segment, CharObjects)
  return offered
}

/** Reading a record normalises its newlines and joins runs in place, which the owner of the record must not see. */
export function copyRichText(record: RichTextSaveInfo): RichTextSaveInfo {
  const textLines = record.textLines.map((paragraph) => ({
    ...paragraph,
    textRuns: paragraph.textRuns?.map((run) => ({ ...run })),
  }))
  return { ...record, textLines }
}
