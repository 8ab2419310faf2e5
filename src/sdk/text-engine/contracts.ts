/**
 * What the engine's classes offer each other. Import a class by its interface from here wherever the class itself
 * would close an import cycle. The text and geometry conventions: offsets count entries of the char list, lengths are
 * px, and a lookup that finds nothing gives null.
 */
import type { LineInfo, LineRenderData, ParagraphLayoutData, ParagraphTextBeforeData } from './layout/lineRecords'
import type { DocumentManager } from './editing/DocumentManager'
import type { CaretInfo } from './text/CaretInfo'
import type { CharsManager } from './text/CharsManager'
import type { TextChar } from './text/chars'
import type { CaretOffset, DocumentOffset } from './text/offsets'
import type { ParagraphNode } from './text/ParagraphNode'
import type { PropertyManager } from './text/PropertyManager'
import type { SimpleSegment } from './text/segments'
import type { Brush } from './values/brushes'
import type { Dictionary, List } from './values/collections'
import type { ArrangingType, CaretType } from './values/enums'
import type { BaseEventEmitter } from './values/events'
import type { Point, Rect, Size } from './values/geometry'
import type { ParagraphProperty } from './values/ParagraphProperty'
import type { LineProperty } from './values/RichTextProperty'

export type { LineVisualBase as LineVisual } from './drawing/lineVisuals'
export type { DocumentManager } from './editing/DocumentManager'
export type { TextArea } from './editing/TextArea'
export type { TextEditor } from './editing/TextEditor'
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
