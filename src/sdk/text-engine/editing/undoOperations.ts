import type { DocumentManager } from './DocumentManager'
import type { Char } from '../text/chars'
import { SimpleSegment } from '../text/segments'
import { countDelimiters } from '../text/TextUtil'
import { List } from '../values/collections'
import { DocumentManagerEvent, type ArrangingType, type VerticalAlignment } from '../values/enums'
import { CharChangeEventArgs, StyleChangeEventArgs } from '../values/events'
import type { ParagraphProperty } from '../values/ParagraphProperty'
import type { RunProperty } from '../values/RunProperty'
import type { UndoRedoOperation } from '../values/UndoRedoProvider'

/** The formatting of a whole document at one moment. Interned values are never removed, so their indexes stay good. */
export interface DocumentFormat {
  /** Of the chars. */
  readonly RunIndexes: PackedIndexes
  /** Of the paragraphs. */
  readonly ParagraphIndexes: PackedIndexes
  readonly CurrentRunProperty: RunProperty
  readonly CurrentParagraphProperty: ParagraphProperty
  readonly ArrangingType: ArrangingType
  readonly TextVerticalAlignment: VerticalAlignment
}

/** How often each index comes in a row: a long text has few formats, and every step of the history holds them. */
type PackedIndexes = readonly { readonly index: number; count: number }[]

function pack(indexes: List<number>): PackedIndexes {
  const packed: { index: number; count: number }[] = []
  let last: { index: number; count: number } | undefined
  for (const index of indexes.asArray()) {
    if (last?.index === index) last.count++
    else packed.push((last = { index, count: 1 }))
  }
  return packed
}

const unpack = (packed: PackedIndexes) =>
  new List(packed.flatMap(({ index, count }) => Array.from({ length: count }, () => index)))

const countOf = (packed: PackedIndexes) => packed.reduce((sum, { count }) => sum + count, 0)

export function readFormat({ PropertyManager, ArrangingType, TextVerticalAlignment }: DocumentManager): DocumentFormat {
  return {
    RunIndexes: pack(PropertyManager.RunProperties),
    ParagraphIndexes: pack(PropertyManager.ParagraphProperties),
    CurrentRunProperty: PropertyManager.CurrentRunProperty.Clone(),
    CurrentParagraphProperty: PropertyManager.CurrentParagraphProperty.Clone(),
    ArrangingType,
    TextVerticalAlignment,
  }
}

function restoreFormat({ PropertyManager }: DocumentManager, format: DocumentFormat) {
  PropertyManager.ParagraphProperties = unpack(format.ParagraphIndexes)
  PropertyManager.RunProperties = unpack(format.RunIndexes)
  PropertyManager.SetCurrentRunProperty(format.CurrentRunProperty)
  PropertyManager.SetCurrentParagraphProperty(format.CurrentParagraphProperty)
}

/** The text may have been replaced since, without a step of its own. Then it must stay as it is. */
function checkCounts({ CharsManager }: DocumentManager, format: DocumentFormat, addedChars = 0, addedParagraphs = 0) {
  if (CharsManager.CharCount + addedChars !== countOf(format.RunIndexes)) {
    throw new Error('the count of newRunPropIndexes must equal to the length of new Text')
  }
  if (CharsManager.ParagraphTree.ParagraphCount + addedParagraphs !== countOf(format.ParagraphIndexes)) {
    throw new Error("the count of newLinePropIndexes must equal to the count of new Text's lines")
  }
}

/** A change of a document, with the formatting on either side of it. */
abstract class DocumentOperation<Change> implements UndoRedoOperation {
  protected readonly documentManager: DocumentManager
  protected readonly change: Change
  protected readonly before: DocumentFormat
  protected readonly after: DocumentFormat

  constructor(documentManager: DocumentManager, change: Change, before: DocumentFormat, after: DocumentFormat) {
    this.documentManager = documentManager
    this.change = change
    this.before = before
    this.after = after
  }

  abstract Undo(): void
  abstract Redo(): void
}

/** Chars that gave way to others. */
export class CharChangeOperation extends DocumentOperation<CharChangeEventArgs> {
  Undo() {
    const { Offset, InsertedLength, RemovedChars } = this.change
    this.replace(new SimpleSegment(Offset, InsertedLength), RemovedChars, this.before)
  }

  Redo() {
    const { Offset, RemovedLength, InsertedChars } = this.change
    this.replace(new SimpleSegment(Offset, RemovedLength), InsertedChars, this.after)
  }

  private replace(segment: SimpleSegment, chars: List<Char>, format: DocumentFormat) {
    this.checkFit(segment, chars, format)
    const { documentManager } = this
    const removed = documentManager.CharsManager.GetChars(segment.StartOffset, segment.Length)
    const args = new CharChangeEventArgs(segment.StartOffset, removed, chars)
    args.IsFromUndoRedo = true
    documentManager.emit(DocumentManagerEvent.DocumentChanging, args)
    documentManager.CharsManager.Replace(segment, chars)
    restoreFormat(documentManager, format)
    documentManager.emit(DocumentManagerEvent.DocumentChanged, args)
  }

  private checkFit({ StartOffset, Length, EndOffset }: SimpleSegment, chars: List<Char>, format: DocumentFormat) {
    const { CharsManager } = this.documentManager
    // A "\r" and a "\n" may meet where the old text ends and the new one begins.
    const before = CharsManager.GetChars(Math.max(StartOffset - 1, 0), Math.min(StartOffset, 1))
    const behind = CharsManager.GetChars(EndOffset, 1)
    const countWith = (middle: List<Char>) => countDelimiters(new List([...before, ...middle, ...behind]))
    const addedParagraphs = countWith(chars) - countWith(CharsManager.GetChars(StartOffset, Length))
    checkCounts(this.documentManager, format, chars.Count - Length, addedParagraphs)
  }
}

/** Formatting, or settings of the document, that changed. The text is the same before and after. */
export class StyleChangeOperation extends DocumentOperation<StyleChangeEventArgs> {
  Undo() {
    this.restore(this.before)
  }

  Redo() {
    this.restore(this.after)
  }

  private restore(format: DocumentFormat) {
    const { documentManager } = this
    checkCounts(documentManager, format)
    const args = new StyleChangeEventArgs(this.change.ChangedSegment, this.change.ChangedProperty)
    args.IsFromUndoRedo = true
    documentManager.emit(DocumentManagerEvent.StyleChanging, args)
    restoreFormat(documentManager, format)
    documentManager.ArrangingType = format.ArrangingType
    documentManager.TextVerticalAlignment = format.TextVerticalAlignment
    documentManager.emit(DocumentManagerEvent.StyleChanged, args)
  }
}
