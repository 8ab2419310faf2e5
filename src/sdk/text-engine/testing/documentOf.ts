/*
 * Gives tests a real document manager without an editor or a page, and short helpers to read its
 * text and to place carets and selections.
 */
import { DocumentManager } from '../editing/DocumentManager'
import { CharsManager } from '../text/CharsManager'
import { CaretOffset, Selection } from '../text/offsets'
import { PropertyManager } from '../text/PropertyManager'
import { ParagraphProperty } from '../values/ParagraphProperty'

/** For tests without a page: a document that is being edited, with the caret behind its text. */
export function documentOf(text = ''): DocumentManager {
  const chars = new CharsManager()
  // Both managers must share one `chars`, or formats and text would drift apart.
  const document = new DocumentManager(chars, new PropertyManager(new ParagraphProperty(), chars))
  document.IsEditable = true
  document.EditChar(text)
  return document
}

export const textOf = ({ CharsManager: chars }: DocumentManager) => chars.GetText(0, chars.CharCount)

export const caretAt = (offset: number) => Object.assign(new CaretOffset(), { Offset: offset })

/**
 * `start` counts chars: 0 and 3 give carets at -1 and 2.
 */
export const select = (document: DocumentManager, start: number, length: number) =>
  document.Select(new Selection(caretAt(start - 1), caretAt(start + length - 1)))
