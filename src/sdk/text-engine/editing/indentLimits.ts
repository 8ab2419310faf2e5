/*
 * Tells whether the selected paragraphs can move a level in or out, judged by their present levels
 * and by the room that is left in a line.
 */
import type { DocumentManager } from './DocumentManager'
import type { RenderManager } from '../layout/RenderManager'
import { GetParagraphIndexBySegment } from '../text/paragraphIndexes'
import { indentOfLevel, LayoutConstants } from '../values/constants'

export function GetParagraphSelectedIndexes(documentManager: DocumentManager): number[] {
  return GetParagraphIndexBySegment(documentManager.CharsManager, documentManager.GetParagraphSelectedSegment())
}

/** Whether the widest char still fits beside one more level. A box that follows its text always has room. */
export function IsWidthEnoughToIndent(documentManager: DocumentManager, renderManager: RenderManager): boolean {
  const { SizeToContent, ArrangingType, EditorWidth, EditorHeight } = documentManager
  if (SizeToContent === 'Width' || SizeToContent === 'WidthAndHeight') return true
  // Lines run down the box in the other arrangements, so its height limits them.
  const room = ArrangingType === 'Horizontal' ? EditorWidth : EditorHeight
  // An exact fit is refused, since the room must be greater than the sum.
  return room > renderManager.CalculateDocumentMinWidth() + indentOfLevel(1)
}

export function IsMaxIndent(documentManager: DocumentManager): boolean {
  // One paragraph at the limit is enough to hold back the whole selection.
  return levelsOf(documentManager).some((level) => level >= LayoutConstants.MaxIndentLevel)
}

export function IsMinIndent(documentManager: DocumentManager): boolean {
  // With levels 0 and 1 this is true because of the first paragraph alone.
  return levelsOf(documentManager).some((level) => level <= 0)
}

const levelsOf = (documentManager: DocumentManager) =>
  GetParagraphSelectedIndexes(documentManager).map(
    (index) => documentManager.PropertyManager.GetParagraphProperty(index).IndentLevel,
  )
