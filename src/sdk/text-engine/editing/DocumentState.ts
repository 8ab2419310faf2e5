import { CharCacheInfoPool } from '../fonts/CharCacheInfoPool'
import { CaretInfo } from '../text/CaretInfo'
import type { CharsManager } from '../text/CharsManager'
import { FeaturesFactory, type Feature } from '../text/features'
import { CaretOffset, Selection } from '../text/offsets'
import type { PropertyManager } from '../text/PropertyManager'
import { SimpleSegment } from '../text/segments'
import { EditorDefaults } from '../values/constants'
import {
  AcceptingInputTypes,
  DocumentManagerEvent,
  type ArrangingType,
  type SizeToContent,
  type VerticalAlignment,
} from '../values/enums'
import { BaseEventEmitter, ValueChangeEventArgs } from '../values/events'
import { Size } from '../values/geometry'
import type { UndoRedoOperation, UndoRedoProvider } from '../values/UndoRedoProvider'
import { UpdateCaretOffsetIsAtParagraphStart } from './UpdateCaretOffsetIsAtParagraphStart'

/** All that an editor knows of its document but the layout. Sizes are px. */
export abstract class DocumentState extends BaseEventEmitter {
  readonly CharsManager: CharsManager
  readonly PropertyManager: PropertyManager
  readonly CaretInfo = new CaretInfo()
  readonly CharCacheInfoPool = new CharCacheInfoPool()
  /** Up to 1 means no bound. */
  MaxWidth = Number.MAX_VALUE
  MaxHeight = Number.MAX_VALUE
  MinWidth = Number.MIN_VALUE
  MinHeight = Number.MIN_VALUE
  /** An input method is composing: its text is not filtered. */
  IsInputMethodMode = false
  /** True from the announcement of a change until the next layout has completed. */
  IsDocumentBuilding = false
  CurrentFeature: Feature = FeaturesFactory.FullFeatures
  /** In entries of the char list. */
  MaxLength = Number.MAX_VALUE
  /** A text goes in only when the matches of this expression make up the whole of it. Needs the global flag. */
  AcceptingTypeRegexString?: RegExp | null
  /** Kept for the owner. The edits go by `AcceptingTypeRegexString`. */
  AcceptingInputTypes: number = AcceptingInputTypes.All
  IsExtCharEditSupported = true
  /** Whether selected empty paragraphs are marked. */
  SelectionContainsEmptyLine = true
  IsUndoRedoEnabled = true
  IsDebugger = false
  private undoRedo?: UndoRedoProvider
  private selection = new Selection(CaretOffset.Default, CaretOffset.Default)
  private isEditable = false
  private arrangingType: ArrangingType = 'Horizontal'
  private textVerticalAlignment: VerticalAlignment = 'Top'
  private sizeToContent: SizeToContent = 'Manual'
  private editorSize = { width: 0, height: 0 }

  constructor(charsManager: CharsManager, propertyManager: PropertyManager) {
    super()
    this.CharsManager = charsManager
    this.PropertyManager = propertyManager
  }

  /** Editors without a history of their own share one. */
  get UndoRedo(): UndoRedoProvider {
    return this.undoRedo ?? EditorDefaults.UndoRedo
  }
  set UndoRedo(value: UndoRedoProvider) {
    this.undoRedo = value
  }

  InsertOperation(operation: UndoRedoOperation) {
    if (this.IsUndoRedoEnabled) this.UndoRedo.Insert(operation)
  }

  get IsEditable(): boolean {
    return this.isEditable
  }
  /** The history ends with the editing. */
  set IsEditable(value: boolean) {
    const old = this.isEditable
    this.isEditable = value
    if (!value) this.UndoRedo.ClearAll()
    this.raiseChange(DocumentManagerEvent.IsEditableChanged, old, value)
  }

  get ArrangingType(): ArrangingType {
    return this.arrangingType
  }
  set ArrangingType(value: ArrangingType) {
    const old = this.arrangingType
    this.arrangingType = value
    this.raiseChange(DocumentManagerEvent.ArrangingTypeChanged, old, value)
  }

  get TextVerticalAlignment(): VerticalAlignment {
    return this.textVerticalAlignment
  }
  set TextVerticalAlignment(value: VerticalAlignment) {
    const old = this.textVerticalAlignment
    this.textVerticalAlignment = value
    this.raiseChange(DocumentManagerEvent.TextVerticalAlignmentChanged, old, value)
  }

  get SizeToContent(): SizeToContent {
    return this.sizeToContent
  }
  set SizeToContent(value: SizeToContent) {
    const old = this.sizeToContent
    this.sizeToContent = value
    this.raiseChange(DocumentManagerEvent.SizeToContentChanged, old, value)
  }

  get EditorWidth(): number {
    return this.editorSize.width
  }
  set EditorWidth(width: number) {
    this.setEditorSize({ ...this.editorSize, width })
  }

  get EditorHeight(): number {
    return this.editorSize.height
  }
  set EditorHeight(height: number) {
    this.setEditorSize({ ...this.editorSize, height })
  }

  private setEditorSize(size: { width: number; height: number }) {
    const old = this.editorSize
    this.editorSize = size
    const difference = Math.max(Math.abs(size.width - old.width), Math.abs(size.height - old.height))
    if (difference <= EditorDefaults.Epsilon) return
    const sizes = [old, size].map(({ width, height }) => new Size(width, height))
    this.emit(DocumentManagerEvent.EditorSizeChanged, new ValueChangeEventArgs(sizes[0], sizes[1]))
  }

  private raiseChange<Value>(event: DocumentManagerEvent, old: Value, value: Value) {
    if (old !== value) this.emit(event, new ValueChangeEventArgs(old, value))
  }

  get Selection(): Selection {
    return this.selection
  }
  set Selection(value: Selection) {
    const old = this.selection
    if (old.Equals(value) || (old.IsEmpty && value.IsEmpty)) return
    this.selection = value
    this.emit(DocumentManagerEvent.SelectionChanged, new ValueChangeEventArgs(old, value))
  }

  /** The caret goes to the end that moves. */
  Select(selection: Selection) {
    this.Selection = selection
    this.CaretInfo.CurrentCaretOffset = selection.EndOffset.Clone()
  }

  MoveCaret(caret: CaretOffset) {
    this.ClearSelection()
    this.CaretInfo.CurrentCaretOffset = caret
  }

  ClearSelection() {
    this.Selection = new Selection(CaretOffset.Default, CaretOffset.Default)
  }

  SelectAll() {
    const end = new CaretOffset()
    end.Offset = this.CharsManager.CharCount - 1
    this.Select(new Selection(CaretOffset.Default, UpdateCaretOffsetIsAtParagraphStart(this, end)))
  }

  /** What an edit replaces: the selection, or nothing behind the caret. */
  GetEditSegment(): SimpleSegment {
    const { Selection: selection, CaretInfo } = this
    return selection.IsEmpty ? new SimpleSegment(CaretInfo.CurrentCaretOffset.Offset + 1, 0) : selection.ToSegment()
  }

  /** What a formatting command changes. Without a selection that is only what will be typed next. */
  GetPropertySetSegment(): SimpleSegment {
    if (!this.IsEditable) return this.wholeText
    if (!this.Selection.IsEmpty) return this.Selection.ToSegment()
    return new SimpleSegment(Math.max(this.CaretInfo.CurrentCaretOffset.Offset, 0), 0)
  }

  /** The text of the paragraphs that the selection or the caret touches. */
  GetParagraphSelectedSegment(): SimpleSegment {
    if (!this.IsEditable) return this.wholeText
    const { Selection: selection, CharsManager } = this
    const { ParagraphTree } = CharsManager
    if (selection.IsEmpty) {
      const node = ParagraphTree.GetParagraphNodeByCaretOffset(this.CaretInfo.CurrentCaretOffset)
      return new SimpleSegment(node.StartOffset, node.Length)
    }
    const first = ParagraphTree.GetParagraphNodeByDocumentOffset(selection.FrontOffset.Offset + 1)
    const last = ParagraphTree.GetParagraphNodeByDocumentOffset(selection.BehindOffset.Offset + 1)
    return new SimpleSegment(first.StartOffset, last.EndOffset - first.StartOffset)
  }

  protected get wholeText(): SimpleSegment {
    return new SimpleSegment(0, this.CharsManager.CharCount)
  }
}
