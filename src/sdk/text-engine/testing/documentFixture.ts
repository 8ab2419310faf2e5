/*
 * Stands in for the document manager in tests: real text and property managers, with plain fields
 * in place of the settings. Each change updates the model first and then emits the event that
 * listeners expect, so they find the new state when they are called. Chars, formats and caret have
 * to be changed together, which `edit` does in a fixed order.
 */
import type { CharMeasurer } from '../fonts/CharMeasurer'
import type { DocumentManager } from '../editing/DocumentManager'
import { CharCacheInfoPool } from '../fonts/CharCacheInfoPool'
import { CaretInfo } from '../text/CaretInfo'
import type { Char } from '../text/chars'
import { CharsManager } from '../text/CharsManager'
import { FeaturesFactory } from '../text/features'
import { CaretOffset, Selection } from '../text/offsets'
import { PropertyManager } from '../text/PropertyManager'
import { SimpleSegment } from '../text/segments'
import { TextUtil } from '../text/TextUtil'
import { List } from '../values/collections'
import { DocumentManagerEvent, PropertyType, type ArrangingType } from '../values/enums'
import { BaseEventEmitter, CharChangeEventArgs, StyleChangeEventArgs, ValueChangeEventArgs } from '../values/events'
import { ParagraphProperty } from '../values/ParagraphProperty'

/** For tests: every char is 10 px wide. */
export const tenPixels: CharMeasurer = {
  minimumFontSize: 1,
  // Whatever the font, "abc" is 30 wide. The length counts UTF-16 units, so an emoji of two units
  // measures 20.
  measure: (_font, text) => ({ width: text.length * 10, ascent: 36 }),
}

/** For tests: the text and the settings of a document, without the commands. Arial 40 px. */
export class DocumentFixture extends BaseEventEmitter {
  readonly CharsManager = new CharsManager()
  readonly PropertyManager: PropertyManager
  readonly CaretInfo = new CaretInfo()
  readonly CharCacheInfoPool = new CharCacheInfoPool()
  readonly CurrentFeature = FeaturesFactory.FullFeatures
  ArrangingType: ArrangingType = 'Horizontal'
  TextVerticalAlignment = 'Top'
  SizeToContent = 'Manual'
  EditorWidth = 300
  EditorHeight = 200
  MaxWidth = Number.MAX_VALUE
  MaxHeight = Number.MAX_VALUE
  /**
   * The smallest positive number, so in effect no lower limit.
   */
  MinWidth = Number.MIN_VALUE
  MinHeight = Number.MIN_VALUE
  IsEditable = true
  IsDocumentBuilding = false
  IsDebugger = false
  SelectionContainsEmptyLine = true
  Selection = new Selection(CaretOffset.Default, CaretOffset.Default)

  constructor(settings: Partial<DocumentFixture> = {}) {
    super()
    // Overrides the field defaults above. The property manager is created afterwards, so one
    // passed in `settings` is replaced, while a passed `CharsManager` is used.
    Object.assign(this, settings)
    const property = new ParagraphProperty()
    property.DefaultRunProperty.FontFamily = 'Arial'
    this.PropertyManager = new PropertyManager(property, this.CharsManager)
  }

  get asDocument(): DocumentManager {
    return this as unknown as DocumentManager
  }

  /**
   * Replaces `removed` chars from `start` on: 0 inserts, and an empty text deletes.
   */
  edit(start: number, removed: number, text: string | Char[]) {
    const segment = new SimpleSegment(start, removed)
    const chars = typeof text === 'string' ? TextUtil.GetCharsFromText(text) : new List(text)
    // Built before the replacement, while the removed chars can still be read.
    const args = new CharChangeEventArgs(start, this.CharsManager.GetChars(start, removed), chars)
    this.IsDocumentBuilding = true
    this.CharsManager.Replace(segment, chars)
    // Takes the same segment and the new count, so that the formats stay in step with the chars.
    this.PropertyManager.ReplaceWithCurrentProperty(segment, chars.Count, true)
    this.CaretInfo.CurrentCaretOffset = this.CharsManager.GetNewCaretOffset(args)
    this.emit(DocumentManagerEvent.DocumentChanged, args)
  }

  /** By paragraph index. */
  formatParagraph(index: number, fields: Partial<ParagraphProperty>) {
    // Changed on a copy, as other paragraphs may refer to the same property.
    const property = Object.assign(this.PropertyManager.GetParagraphProperty(index).Clone(), fields)
    this.PropertyManager.ParagraphProperties.set(index, this.PropertyManager.GetParagraphPropertyIndex(property))
    const { StartOffset, Length } = this.CharsManager.ParagraphTree.elementAt(index)
    const segment = new SimpleSegment(StartOffset, Length)
    this.emit(DocumentManagerEvent.StyleChanged, new StyleChangeEventArgs(segment, PropertyType.ParagraphProperty))
  }

  select(start: number, length: number) {
    // A caret offset is one less than the offset of the char behind it: `select(2, 3)` gives
    // carets at 1 and 4, and a selection from the start of the text begins at -1.
    const [from, to] = [start - 1, start + length - 1].map((offset) => {
      const caret = new CaretOffset()
      caret.Offset = offset
      return caret
    })
    const old = this.Selection
    this.Selection = new Selection(from, to)
    this.emit(DocumentManagerEvent.SelectionChanged, new ValueChangeEventArgs(old, this.Selection))
  }
}
