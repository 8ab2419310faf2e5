/**
 * What the engine's classes offer each other. Import a class by its interface from here wherever the class itself
 * would close an import cycle. The text and geometry conventions: offsets count entries of the char list, lengths are
 * px, and a lookup that finds nothing gives null.
 */
import type { LineInfo, LineRenderData, ParagraphLayoutData, ParagraphTextBeforeData } from './layout/lineRecords'
import type { RichTextSaveInfo, RunSaveInfo } from './saving/saveRecords'
import type { CaretInfo } from './text/CaretInfo'
import type { CharsManager } from './text/CharsManager'
import type { Char, TextChar } from './text/chars'
import type { Feature } from './text/features'
import type { CaretOffset, DocumentOffset, Selection } from './text/offsets'
import type { ParagraphNode } from './text/ParagraphNode'
import type { PropertyManager } from './text/PropertyManager'
import type { SimpleSegment } from './text/segments'
import type { Brush } from './values/brushes'
import type { Dictionary, List } from './values/collections'
import type {
  ArrangingType,
  CaretType,
  MarkerStyle,
  PropertyType,
  SizeToContent,
  TextAlignment,
  VerticalAlignment,
} from './values/enums'
import type { BaseEventEmitter } from './values/events'
import type { Point, Rect, Size } from './values/geometry'
import type { ParagraphProperty } from './values/ParagraphProperty'
import type { LineProperty, RichTextProperty } from './values/RichTextProperty'
import type { RunProperty, UnderlineDashStyle } from './values/RunProperty'
import type { EffectArgsCollection, ReflectionEffectArgs, ShadowEffectArgs } from './values/textEffects'
import type { UndoRedoOperation, UndoRedoProvider } from './values/UndoRedoProvider'

export type { CharsManager } from './text/CharsManager'
export type { ParagraphNode } from './text/ParagraphNode'
export type { ParagraphTree } from './text/ParagraphTree'
export type { PropertyManager } from './text/PropertyManager'

/** Measures text in a CSS font. Tests give one of their own, as widths differ from machine to machine. */
export interface CharMeasurer {
  readonly minimumFontSize: number
  measure(font: string, text: string): { width: number; ascent?: number; right?: number }
}

/** The measurements of one char. */
export interface CharInfo {
  IsNeedRotation: boolean
  /** In the document's arrangement: in columns width and height are swapped. */
  Size: Size
  HorizontalBounds?: Rect
  ItalicBounds?: Rect
  BaseLine: number
  TopLine: number
  IsDirty: boolean
}

/** One entry for each char of the document. */
export interface CharCacheInfoPool {
  GetCharCacheInfo(index: number): CharInfo
  GetCharCacheInfos(): List<CharInfo>
  Clear(): void
  CreateCharCacheInfos(count: number): List<CharInfo>
  SetDirty(start: number, count: number): void
  GetRange(start: number, count: number): List<CharInfo>
  RemoveRangeCharCacheInfos(start: number, count: number): void
  InsertRangeCharCacheInfos(start: number, charInfos: List<CharInfo>): void
  UpdateRangeCharCacheInfo(index: number, charInfo: CharInfo): void
  CorrectCharInfos(charsManager: CharsManager, arrangingType: ArrangingType, oldArrangingType: ArrangingType): void
}

/** A range of chars as callers outside the engine give it. */
export interface CharRange {
  startOffset: number
  length: number
}

export type RunPropertyChange = (runProperty: RunProperty) => void
export type ParagraphPropertyChange = (paragraphProperty: ParagraphProperty) => void

/** Formatting commands. Without a range or segment they work on the property segment. */
export interface StyleCommands {
  SetFontSize(fontSize: number, range?: CharRange | null): void
  SetFontSizeByStep(step?: number, range?: CharRange | null): void
  SetFontFamily(fontFamily: string, range?: CharRange | null): void
  SetForeground(colour: string, range?: CharRange | null): void
  SetFontWeight(fontWeight: RunProperty['FontWeight'], range?: CharRange | null): void
  SetFontStyle(fontStyle: RunProperty['FontStyle'], range?: CharRange | null): void
  SetFontVariants(fontVariants: RunProperty['FontVariants'], range?: CharRange | null): void
  SetOpacity(opacity: number, range?: CharRange | null): void
  SetUnderline(underline: RunProperty['Underline'], range?: CharRange | null): void
  SetUnderlineStyle(style: { brush?: string | null; dashStyle?: UnderlineDashStyle | null }, range: CharRange): void
  SetLineSpace(lineSpacing: number, range?: CharRange | null): void
  SetMarker(markerStyle: MarkerStyle, range?: CharRange | null): void
  IncreaseIndentation(): void
  DecreaseIndentation(): void
  AlignHorizontal(alignment: TextAlignment): void
  AlignVertical(alignment: VerticalAlignment): void
  AlignLeft(): void
  AlignCenter(): void
  AlignRight(): void
  AlignJustify(): void
  AlignTop(): void
  AlignVerticalCenter(): void
  AlignBottom(): void
  SetArrangingType(arrangingType: ArrangingType): void
  ToggleTextEffects(effects: EffectArgsCollection): void
  Reset(runProperty?: RunProperty | null): void
  ChangeHyperlink(hyperlink: string, segment?: SimpleSegment): void
  ModifyShadow(shadow?: ShadowEffectArgs | null, segment?: SimpleSegment): void
  ModifyReflection(reflection?: ReflectionEffectArgs | null, segment?: SimpleSegment): void
  ModifyEffectParameters(change: (effects: EffectArgsCollection) => EffectArgsCollection, segment?: SimpleSegment): void
}

export interface DocumentManager extends BaseEventEmitter, StyleCommands {
  readonly CharsManager: CharsManager
  readonly PropertyManager: PropertyManager
  readonly CaretInfo: CaretInfo
  readonly CharCacheInfoPool: CharCacheInfoPool
  Selection: Selection
  ArrangingType: ArrangingType
  TextVerticalAlignment: VerticalAlignment
  SizeToContent: SizeToContent
  EditorWidth: number
  EditorHeight: number
  MaxWidth: number
  MaxHeight: number
  MinWidth: number
  MinHeight: number
  IsEditable: boolean
  IsInputMethodMode: boolean
  /** True from the announcement of a change until the next layout has completed. */
  IsDocumentBuilding: boolean
  CurrentFeature: Feature
  MaxLength: number
  AcceptingTypeRegexString?: RegExp | null
  AcceptingInputTypes: number
  IsExtCharEditSupported: boolean
  SelectionContainsEmptyLine: boolean
  IsUndoRedoEnabled: boolean
  UndoRedo: UndoRedoProvider
  IsDebugger: boolean

  EditChar(text: string): void
  EditCharBySegment(segment: SimpleSegment, text: string): void
  EditChars(chars: List<Char>): void
  EditCharsBySegment(segment: SimpleSegment, chars: List<Char>): void
  EditCharByCharObject(char: Char): void
  EditCharBySegmentAndCharObject(segment: SimpleSegment, char: Char): void
  ReplaceSelectionWithRichTextProperty(segment: SimpleSegment, richText: RichTextProperty): void

  Select(selection: Selection): void
  MoveCaret(caret: CaretOffset): void
  ClearSelection(): void
  SelectAll(): void
  GetPropertySetSegment(): SimpleSegment
  GetParagraphSelectedSegment(): SimpleSegment

  SetRunProperty(change: RunPropertyChange, segment: SimpleSegment, changedProperty: PropertyType): void
  SetRunPropertyInner(change: RunPropertyChange, segment: SimpleSegment, changedProperty: PropertyType): void
  SetParagraphProperty(change: ParagraphPropertyChange, segment: SimpleSegment, changedProperty: PropertyType): void
  SetDocument(change: () => void, changedProperty: PropertyType): void
  ChangeRunProperty(change: RunPropertyChange): void
  ChangeParagraphProperty(change: ParagraphPropertyChange): void
  ChangeRunPropertyByIndexes(indexes: Iterable<number>, change: RunPropertyChange): void
  ChangeParagraphPropertyByIndexes(indexes: Iterable<number>, change: ParagraphPropertyChange): void
  SetForegroundByIndexes(colour: string, indexes: Iterable<number>): void
  SetNextLineSpace(documentOffset: number, lineSpacing: number): void
  GetRunPropertiesBySegment(segment: SimpleSegment): List<RunProperty>

  CanExecute(command?: string): boolean
  InsertOperation(operation: UndoRedoOperation): void
  Clear(): void
  initEvent(): void
  removeEvent(): void
}

/** One drawn line. */
export interface LineVisual {
  readonly Id: number | string
  readonly Container: HTMLElement
  readonly LineRenderData: LineRenderData
  /** Where the line's text starts: its indent. */
  StartArrangeOffset: number
  Width: number
  Height: number
  IsAlive: boolean
  Clear(): void
}

/** The layout of one paragraph. */
export interface ParagraphBase {
  readonly Id: number | string
  readonly ParagraphNode: ParagraphNode
  readonly PropertyManager: PropertyManager
  readonly CharsManager: CharsManager
  readonly TargetParagraphProperty: ParagraphProperty
  IsAlive: boolean
  /** Line breaks of the last layout. */
  readonly ParagraphLineInfoRenderedData: List<LineProperty>
  VisualHeight: number
  VisualWidth: number
  VisualTop: number
  readonly Lines: List<LineInfo>
  readonly LineRenderDatas: List<LineRenderData>
  ParagraphTextBeforeData: ParagraphTextBeforeData
  /** Gives the number of leading lines that were kept. */
  BuildRenderData(invalidSegment: SimpleSegment, renderWidth: number): number
  GetRenderParagraphBefore(): number
  GetRenderParagraphAfter(): number
  GetLineRenderDataByCaretOffset(caret: CaretOffset): LineRenderData
  GetParagraphOffset(line: LineRenderData): number
  /** -1 for a line of another paragraph. */
  GetLineIndex(line: LineRenderData): number
  /** Across the lines, in paragraph coordinates. */
  GetLineParagraphYPosition(line: LineRenderData): number
  GetRunBoundsByCaretOffset(caret: CaretOffset): Rect
  GetCaretOffsetByParagraphPosition(point: Point): CaretOffset
  GetDocumentOffsetByPositionFromRunBounds(point: Point): DocumentOffset
}

export interface RenderManager extends BaseEventEmitter {
  readonly DocumentManager: DocumentManager
  readonly Paragraphs: List<ParagraphBase>
  readonly CharCacheInfoPool: CharCacheInfoPool
  IsRedrawEnabled: boolean
  /** None before the first layout. */
  readonly DocumentWidth?: number
  readonly DocumentHeight?: number
  Redraw(segment?: SimpleSegment | null, args?: unknown): void
  CleanParagraphs(): void
  GetRenderWidth(): number
  CalcDocumentWidthRenderInOneLine(): number
  CalculateDocumentMinHeight(): number
  CalculateDocumentMinWidth(): number
  /** From 1. */
  GetParagraphByParagraphNumber(paragraphNumber: number): ParagraphBase | null
  CreateParagraph(node: ParagraphNode): ParagraphBase
  GetParagraphByCaretOffset(caret: CaretOffset): ParagraphBase
  GetParagraphByPosition(point: Point): ParagraphBase
  GetCaretOffsetByPosition(point: Point): CaretOffset
  GetDocumentOffsetByPositionFromRunBounds(point: Point): DocumentOffset
  /** In document coordinates. */
  GetRunBoundsByCaretOffset(caret: CaretOffset): Rect
  GetBoundsBySegment(segment: SimpleSegment): List<Rect>
  SetParagraphs(paragraphs: List<ParagraphBase>): void
  BuildParagraphs(segment: SimpleSegment, renderWidth: number): List<ParagraphLayoutData>
  PreParagraphDatas(): Dictionary<number, ParagraphTextBeforeData>
  UpdateCharCacheInfos(): void
  BuildCharInfo(char: TextChar, index: number): CharInfo
  UpdateMarkerState(): void
  initEvent(): void
  removeEvent(): void
}

/** One layer of the text view. */
export interface Layer {
  readonly Container: HTMLElement
  readonly KnownLayer: number
}

export interface CaretLayer extends Layer {
  SetCaret(caretInfo: CaretInfo): void
  ShowCaret(): void
  HideCaret(): void
  ReverseCaretVisibility(): void
}

export interface CaretManager {
  CaretType: CaretType
  IsKeyboardFocusWithinChanged: boolean
  Show(): void
  Hide(): void
  /** With `notify`, the caret info raises its change events. */
  UpdateCaret(notify: boolean): void
  UpdateCaretBounds(notify: boolean): void
  UpdateCaretBrush(notify: boolean): void
  GetCurrentCaretBrush(): Brush
  StartBlink(): void
  StopBlink(): void
  initEvent(): void
  removeEvent(): void
}

/** The hidden input of an editor, and the overlay that takes its pointer events. */
export interface TextArea extends BaseEventEmitter {
  readonly DocumentManager: DocumentManager
  readonly RenderManager: RenderManager
  /** The overlay. */
  readonly Container: HTMLElement
  /** The hidden text input. */
  readonly EditContainer: HTMLTextAreaElement
  readonly CaretLayer: CaretLayer
  readonly CaretManager: CaretManager
  IsEditable: boolean
  IsKeyboardFocusWithinChanged: boolean
  IsInputMethodMode: boolean
  DisableInputMethod: boolean
  IsOnlyPastePlainText: boolean
  IsPreventFocusScroll: boolean
  Focus(): void
  EnterEdit(): void
  QuitEdit(): void
  DeleteChar(isBackward?: boolean): void
  UpdateTextAreaPosition(): void
  UpdateSelection(x: number, y: number): void
  UpdateMobileSelection(x: number, y: number, isStartHandle: boolean): void
  removeEvent(): void
}

/** The members of the editor control that its parts use. */
export interface TextEditor extends BaseEventEmitter {
  readonly DocumentManager: DocumentManager
  readonly RenderManager: RenderManager
  readonly TextArea: TextArea
  ArrangingType: ArrangingType
  SizeToContent: SizeToContent
  TextVerticalAlignment: VerticalAlignment
  CanForceRedraw: boolean
  DefaultRunProperty: RunProperty
  readonly CharCount: number
  ForceRedraw(): void
  SetRichText(richText: RichTextSaveInfo, redraw?: boolean): void
  GetRichText(): RichTextSaveInfo
  SetDefaultRunProperty(runProperty: RunSaveInfo): void
}
