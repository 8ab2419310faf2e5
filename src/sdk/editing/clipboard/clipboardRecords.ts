import type { SaveRecord } from '../../kernel/base/SaveRecord'

/** A copied element: its saved record, made to stand alone. */
export type ElementCopyRecord = SaveRecord

/** A text selection inside an element that is being edited. */
export interface TextSelectionRecord {
  _type: 'Text'
  isInnerText: true
  /** In the save form of the rich-text engine; `text` is the plain text. */
  richText: SaveRecord
}

/** A copied slide with the records of its elements and extensions in place of their ids. */
export interface SlideCopyRecord extends SaveRecord {
  elements: ElementCopyRecord[]
  extensions: SaveRecord[]
}

/** What one copy puts on the clipboard: elements, slides or one text selection, never mixed. */
export type ClipboardRecords = ElementCopyRecord[] | SlideCopyRecord[] | [TextSelectionRecord]

export interface CopySlidesRequest {
  slideIds: string[]
  event?: ClipboardEvent
  /** The user's own shortcut is about to cause the copy event; the slides wait for it. */
  isByHotkeys?: boolean
}

export function textSelectionRecord(richText: SaveRecord): TextSelectionRecord {
  return { richText, isInnerText: true, _type: 'Text' }
}

export function isSlideData(records: readonly SaveRecord[]): records is SlideCopyRecord[] {
  return records[0]?._type === 'Slide'
}
