/*
 * Listens to a document and turns its changes into laid out paragraphs, then answers questions
 * about places in them. A change first updates the measured chars, then Redraw marks the
 * paragraphs it reaches, settles the line length, measures what is dirty and has BuildParagraphs
 * lay out and stack the paragraphs. Paragraphs and line visuals that still hold are reused, and
 * visuals that are dropped get cleared. Events follow once the layout is complete. The lookups by
 * point, caret or segment read the paragraphs of the last layout, so they need one that matches
 * the text.
 */
import { max } from 'lodash-es'
import type { CharMeasurer } from '../fonts/CharMeasurer'
import type { DocumentManager } from '../editing/DocumentManager'
import { LineVisualHorizontal, LineVisualVertical, type LineVisualBase } from '../drawing/lineVisuals'
import type { CharInfo } from '../fonts/CharInfo'
import { plainFamily } from '../fonts/lateFonts'
import type { TextChar } from '../text/chars'
import type { CaretOffset, DocumentOffset } from '../text/offsets'
import type { ParagraphNode } from '../text/ParagraphNode'
import { SimpleSegment } from '../text/segments'
import { Dictionary, List } from '../values/collections'
import { LayoutConstants } from '../values/constants'
import { CaretInfoEvent, DocumentManagerEvent, RenderManagerEvent, type ArrangingType } from '../values/enums'
import {
  BaseEventEmitter,
  type CharChangeEventArgs,
  type EngineEventHandler,
  type StyleChangeEventArgs,
  type ValueChangeEventArgs,
} from '../values/events'
import { Point, type Rect } from '../values/geometry'
import { IsSegmentInvalid } from '../values/paragraphHelpers'
import { CreateTailRect, GetLineBoundsBySegment, GetRunBoundsBySegmentFromParagraph } from './documentBounds'
import { HorizontalParagraph } from './HorizontalParagraph'
import { ParagraphLayoutData, type LineRenderData, type ParagraphTextBeforeData } from './lineRecords'
import { ListMarkers } from './ListMarkers'
import { getVisualFontFamily } from './markerStyles'
import { getMeasuredRunProperty, measureChar, measureDirtyChars } from './measureChars'
import type { ParagraphBase } from './ParagraphBase'
import { readText } from './paragraphText'
import { stackParagraphs } from './stackParagraphs'
import { MongolianParagraph, VerticalParagraph } from './VerticalParagraph'

const paragraphClasses = { Horizontal: HorizontalParagraph, Vertical: VerticalParagraph, Mongolian: MongolianParagraph }

const growsInWidth = ({ SizeToContent }: DocumentManager) =>
  SizeToContent === 'Width' || SizeToContent === 'WidthAndHeight'

/**
 * Keeps the layout of one document in step with its text and formatting. Positions are px of the editor's box. All
 * events are raised within the change that causes them.
 */
export class RenderManager extends BaseEventEmitter {
  readonly DocumentManager: DocumentManager
  /** While false, changes wait: the next redraw after it covers the whole text. */
  IsRedrawEnabled = true
  DocumentWidth?: number
  DocumentHeight?: number
  private paragraphs = new List<ParagraphBase>()
  /**
   * What was handed out for each paragraph in the last layout. BuildParagraphs compares it with
   * the new layout to find visuals to reuse and visuals to clear.
   */
  private layoutDatas = new Map<ParagraphBase, ParagraphLayoutData>()
  private readonly markers: ListMarkers
  private readonly measurer?: CharMeasurer
  /**
   * One list serves initEvent and removeEvent, so both pass the same function objects. The
   * handlers are arrow functions in fields, which keeps `this` bound and has them ready before the
   * constructor's body builds the list.
   */
  private readonly subscriptions: [source: BaseEventEmitter, event: string, handler: EngineEventHandler][]
  /**
   * Set by edits and formatting, and cleared only by a redraw that is carried out. Changes made
   * while redrawing is off therefore still lead to TextRenderCompleted later.
   */
  private isTextChanged = false
  private isRedrawWaiting = false

  constructor(documentManager: DocumentManager, measurer?: CharMeasurer) {
    super()
    this.DocumentManager = documentManager
    this.measurer = measurer
    this.markers = new ListMarkers(documentManager, measurer)
    // Before any other listener: a finished layout lets the others ask for places.
    this.on(RenderManagerEvent.RenderCompleted, () => (documentManager.IsDocumentBuilding = false))
    this.subscriptions = [
      [documentManager, DocumentManagerEvent.DocumentChanged, this.handleDocumentChanged],
      [documentManager, DocumentManagerEvent.ArrangingTypeChanged, this.handleArrangingTypeChanged],
      [documentManager, DocumentManagerEvent.StyleChanged, this.handleStyleChanged],
      [documentManager, DocumentManagerEvent.ForceRedraw, this.handleForceRedraw],
      [documentManager, DocumentManagerEvent.SelectionChanged, this.handleSelectionChanged],
      [documentManager, DocumentManagerEvent.IsEditableChanged, this.handleSelectionChanged],
      [documentManager.CaretInfo, CaretInfoEvent.OffsetChanged, this.handleSelectionChanged],
    ]
    this.initEvent()
  }

  get Paragraphs(): List<ParagraphBase> {
    return this.paragraphs
  }

  get CharCacheInfoPool() {
    return this.DocumentManager.CharCacheInfoPool
  }

  initEvent() {
    for (const [source, event, handler] of this.subscriptions) source.on(event, handler)
  }

  removeEvent() {
    for (const [source, event, handler] of this.subscriptions) source.remove(event, handler)
  }

  readonly handleForceRedraw = () => this.Redraw()

  readonly handleSelectionChanged = () => this.UpdateMarkerState()

  private readonly handleDocumentChanged = (args: CharChangeEventArgs) => {
    // The pool holds one entry for each char, at the char's offset. Replacing 3 chars at 0 by 6
    // removes entries 0 to 2 and inserts 6 new ones there. This comes before the redraw, which
    // measures and breaks lines by these entries.
    const pool = this.CharCacheInfoPool
    pool.RemoveRangeCharCacheInfos(args.Offset, args.RemovedLength)
    pool.InsertRangeCharCacheInfos(args.Offset, pool.CreateCharCacheInfos(args.InsertedLength))
    this.isTextChanged = true
    this.Redraw(new SimpleSegment(args.Offset, args.InsertedLength), args)
  }

  private readonly handleStyleChanged = (args: StyleChangeEventArgs) => {
    const { ChangedProperty, ChangedSegment } = args
    // Other properties leave the measured chars valid, but their segment is still drawn again.
    if (LayoutConstants.AffectArrangePropertyTypes.contains(ChangedProperty)) {
      this.CharCacheInfoPool.SetDirty(ChangedSegment.FrontOffset, ChangedSegment.Length)
    }
    this.isTextChanged = true
    this.Redraw(ChangedSegment, args)
  }

  /** The redraw follows from the command that turns the text. */
  private readonly handleArrangingTypeChanged = ({ Value, OldValue }: ValueChangeEventArgs<ArrangingType>) =>
    this.CharCacheInfoPool.CorrectCharInfos(this.DocumentManager.CharsManager, Value, OldValue)

  /** The next layout makes every paragraph anew. */
  CleanParagraphs() {
    // The layout data stays, so the next BuildParagraphs still finds the old line visuals and
    // clears them.
    this.SetParagraphs(new List())
  }

  SetParagraphs(paragraphs: List<ParagraphBase>) {
    this.paragraphs = paragraphs
  }

  /** Without a segment, the whole text. */
  Redraw(segment?: SimpleSegment | null, args: unknown = null) {
    // Only the fact that something changed is kept, not the segment. That is why the redraw that
    // catches up covers everything.
    if (!this.IsRedrawEnabled) {
      this.isRedrawWaiting = true
      return
    }

    const isWhole = !segment || this.isRedrawWaiting
    // Until the layout is complete: one that fails is made again as a whole.
    this.isRedrawWaiting = true
    if (isWhole) this.markers.forget()
    const changed = isWhole ? new SimpleSegment(0, this.DocumentManager.CharsManager.CharCount) : segment
    this.InvalidateParagraphs(changed)
    // A box that grows with its text measures dirty chars in here to find its width. In the other
    // cases the next call does it, and either way it is done before lines are broken.
    const renderWidth = this.GetRenderWidth()
    this.UpdateCharCacheInfos()
    const paragraphs = this.BuildParagraphs(changed, renderWidth)
    // Falls before the events, so that a redraw asked for by a listener can be limited to its
    // segment again.
    this.isRedrawWaiting = false
    this.emit(RenderManagerEvent.RenderCompleted, paragraphs)
    // Has to follow RenderCompleted: the listener added in the constructor ends IsDocumentBuilding
    // there, and UpdateMarkerState does nothing while that is true.
    this.UpdateMarkerState()
    if (this.isTextChanged) {
      // Cleared before the event, so a redraw made by a listener doesn't raise it once more.
      this.isTextChanged = false
      this.emit(RenderManagerEvent.TextRenderCompleted, args)
    }
  }

  /** Those that the segment overlaps or touches. */
  InvalidateParagraphs(segment: SimpleSegment) {
    // Only the flag falls here, and buildParagraph reads it later. A paragraph that stays alive is
    // still laid out again if its line length or its indents no longer fit.
    for (const paragraph of this.paragraphs.asArray()) {
      const { IsDeleted } = paragraph.ParagraphNode
      if (IsDeleted || IsSegmentInvalid(segmentOf(paragraph.ParagraphNode), segment)) paragraph.IsAlive = false
    }
  }

  /** The length of the lines. */
  GetRenderWidth(): number {
    const documentManager = this.DocumentManager
    const isHorizontal = documentManager.ArrangingType === 'Horizontal'
    let width: number = LayoutConstants.MaxWidth
    if (!growsInWidth(documentManager)) {
      width = isHorizontal ? documentManager.EditorWidth : documentManager.EditorHeight
    } else if (this.hasAlignedParagraph()) {
      // A box that fits its text leaves a justified line no room to fill.
      for (const { value: property } of documentManager.PropertyManager.ParagraphPropDic) {
        if (property.TextAlignment === 'Justify') property.TextAlignment = 'Left'
      }
      // Right aligned or centred lines need a real edge, so the length of the longest paragraph
      // takes the place of the maximum: 60 px of text give 60.001.
      width = this.CalcDocumentWidthRenderInOneLine() + LayoutConstants.RenderEpsilon
    }

    const max = isHorizontal ? documentManager.MaxWidth : documentManager.MaxHeight
    const min = isHorizontal ? documentManager.MinWidth : documentManager.MinHeight
    // A maximum of 1 or less sets no limit.
    if (max > 1) width = Math.min(width, max)
    // The minimum is applied last and wins over the maximum: a width of 500 with a maximum of 200
    // and a minimum of 300 gives 300. A width that is missing or not a number counts as 0, and
    // lines are at least 1 px long.
    return Math.max(width || 0, min, 1)
  }

  private hasAlignedParagraph(): boolean {
    const { ParagraphProperties, ParagraphPropDic } = this.DocumentManager.PropertyManager
    // Paragraphs of one format share a key, so the set has each format looked up once.
    return [...new Set(ParagraphProperties.asArray())].some((key) => ParagraphPropDic.get(key).TextAlignment !== 'Left')
  }

  /** The length of the longest paragraph if none were broken. */
  CalcDocumentWidthRenderInOneLine(): number {
    this.UpdateCharCacheInfos()
    const datas = this.PreParagraphDatas()
    // These paragraphs serve for measuring only and are dropped afterwards; the current layout
    // stays untouched. Each needs its data before MeasureWidth, which adds the indents from it.
    // The data is keyed by paragraph number, which starts at 1.
    const widths = this.DocumentManager.CharsManager.ParagraphTree.toArray().map((node, index) => {
      const paragraph = this.CreateParagraph(node)
      paragraph.ParagraphTextBeforeData = datas.get(index + 1)
      return paragraph.MeasureWidth(LayoutConstants.MaxWidth)
    })
    return widths.reduce((widest, width) => Math.max(widest, width), 0)
  }

  /** Without the spaces between paragraphs. */
  CalculateDocumentMinHeight(): number {
    // Without paragraphs there are no line heights to add up, so a layout is made first, with its
    // events.
    if (!this.paragraphs.any()) this.Redraw()
    return Math.round(this.paragraphs.sum(({ LineRenderDatas }) => LineRenderDatas.sum((line) => line.Height)))
  }

  /** What the widest char needs behind the indent of its paragraph. */
  CalculateDocumentMinWidth(): number {
    if (!this.paragraphs.any()) this.Redraw()
    const widths = this.paragraphs.select((paragraph) => {
      const { FirstLineTextIndent, NotFirstLineTextIndent } = paragraph.ParagraphTextBeforeData
      // An empty paragraph has no lengths and counts with its indent alone. A widest char of 10 px
      // behind indents of 20 and 30 px needs 40.
      const widest = max(readText(paragraph).lengths) ?? 0
      return widest + Math.max(FirstLineTextIndent, NotFirstLineTextIndent)
    })
    return Math.round(widths.max() ?? 0)
  }

  PreParagraphDatas(): Dictionary<number, ParagraphTextBeforeData> {
    return this.markers.PreParagraphDatas()
  }

  UpdateCharCacheInfos() {
    measureDirtyChars(this.DocumentManager, this.measurer)
  }

  /** After fonts have arrived in whose place others were measured. Lines that came with the text stay as they are. */
  MeasureAgain(families: ReadonlySet<string>) {
    const { PropertyManager } = this.DocumentManager
    // A family can be a list such as "A, B"; one name out of it that has arrived is enough.
    const isNew = (family: string) => family.split(',').some((name) => families.has(plainFamily(name)))
    // Later pairs replace earlier ones, so the map keeps one offset for each format, and one char
    // stands for all that share it.
    const offsets = new Map(PropertyManager.RunProperties.asArray().map((key, offset) => [key, offset]))
    const runs = [...offsets.values()].map((offset) => PropertyManager.GetRenderRunProperty(offset))
    const markers = this.paragraphs.asArray().map((paragraph) => paragraph.ParagraphTextBeforeData.MarkerCharVisual)
    // Markers are checked by the family they are drawn in, which can differ from that of their
    // text.
    const isMarkerNew = markers.some((marker) => marker && isNew(getVisualFontFamily(marker.RunProperty!.FontFamily)))
    if (!isMarkerNew && !runs.some((run) => isNew(run.FontFamily))) return

    this.paragraphs.forEach(({ HasStoredLines, ParagraphLineInfoRenderedData }, index) => {
      // Handed over before the redraw, which replaces the line data held by the paragraphs.
      if (HasStoredLines) PropertyManager.ParagraphLineInfoRenderingData.set(index, ParagraphLineInfoRenderedData)
    })
    this.CharCacheInfoPool.SetDirty(0, this.DocumentManager.CharsManager.CharCount)
    this.Redraw()
  }

  BuildCharInfo(char: TextChar, index: number): CharInfo {
    return measureChar(this.DocumentManager, char, getMeasuredRunProperty(this.DocumentManager, index), this.measurer)
  }

  /** Lays out what is new or no longer alive and places everything. */
  BuildParagraphs(segment: SimpleSegment, renderWidth: number): List<ParagraphLayoutData> {
    // Found by node, so a paragraph keeps its layout when others are added or removed before it
    // and only its number changes.
    const known = new Map(this.paragraphs.asArray().map((paragraph) => [paragraph.ParagraphNode, paragraph]))
    const datas = this.PreParagraphDatas()
    const layoutDataOf = new Map<ParagraphBase, ParagraphLayoutData>()
    this.DocumentManager.CharsManager.ParagraphTree.forEach((node, index) => {
      const paragraph = known.get(node) ?? this.CreateParagraph(node)
      // Set before buildParagraph, which compares these indents with those of the last layout.
      // That is how a marker growing from "9." to "10." gets the lines beside it broken again
      // although their text is the same.
      paragraph.ParagraphTextBeforeData = datas.get(index + 1)
      layoutDataOf.set(paragraph, this.buildParagraph(paragraph, segment, renderWidth))
    })
    // Visuals of paragraphs that are gone, or that CleanParagraphs had replaced, are cleared here,
    // as no later layout would know of them.
    for (const [paragraph, { Lines }] of this.layoutDatas) {
      if (!layoutDataOf.has(paragraph)) for (const line of Lines) line.Clear()
    }
    this.layoutDatas = layoutDataOf

    // A map keeps the order of insertion, so both lists follow the tree and match each other index
    // by index. GetParagraphByCaretOffset counts on that when it looks up ParagraphNumber - 1.
    const paragraphs = new List(layoutDataOf.keys())
    const layoutDatas = new List(layoutDataOf.values())
    this.SetParagraphs(paragraphs)
    this.DocumentWidth = Math.round(paragraphs.max((paragraph) => paragraph.VisualWidth)!)
    this.DocumentHeight = Math.round(paragraphs.sum((paragraph) => paragraph.VisualHeight))
    stackParagraphs(this.DocumentManager, paragraphs, layoutDatas)
    return layoutDatas
  }

  private buildParagraph(paragraph: ParagraphBase, segment: SimpleSegment, renderWidth: number): ParagraphLayoutData {
    const known = this.layoutDatas.get(paragraph)
    const { MarkerCharVisual } = paragraph.ParagraphTextBeforeData
    if (known && paragraph.IsAlive && paragraph.IsLaidOutFor(renderWidth)) {
      // The number can change while the lines don't: with an item removed above, "3." becomes
      // "2.".
      known.MarkerVisual = MarkerCharVisual
      return known
    }

    paragraph.BuildRenderData(segment, renderWidth)
    paragraph.IsAlive = true
    const data = new ParagraphLayoutData()
    const { ParagraphBefore, ParagraphAfter } = paragraph.TargetParagraphProperty
    data.ParagraphBefore = ParagraphBefore
    data.ParagraphAfter = ParagraphAfter
    data.MarkerVisual = MarkerCharVisual
    // BuildRenderData keeps the data objects of lines that it can reuse, so a known object leads
    // back to its visual. Visuals taken over leave the map, and what remains belongs to lines that
    // no longer exist.
    const drawn = new Map(known?.Lines.asArray().map((line) => [line.LineRenderData, line]))
    paragraph.LineRenderDatas.forEach((line, index) => {
      const indent = paragraph.GetLineIndent(paragraph.Lines.get(index)!)
      data.Lines.push(drawn.get(line) ?? this.createLineVisual(line, indent))
      drawn.delete(line)
    })
    for (const line of drawn.values()) line.Clear()
    return data
  }

  private createLineVisual(line: LineRenderData, indent: number): LineVisualBase {
    const { IsDebugger, ArrangingType: arrangingType } = this.DocumentManager
    // A line of 300 px with an indent of 20 gets a visual 280 long that starts at 20. In columns
    // that length is the height, and the line's thickness is the width.
    const length = line.Width - indent
    const isHorizontal = arrangingType === 'Horizontal'
    const visual = isHorizontal ? new LineVisualHorizontal(line, IsDebugger) : new LineVisualVertical(line, IsDebugger)
    visual.StartArrangeOffset = indent
    visual.Width = isHorizontal ? length : line.Height
    visual.Height = isHorizontal ? line.Height : length
    return visual
  }

  CreateParagraph(node: ParagraphNode): ParagraphBase {
    const { ArrangingType, CharsManager, PropertyManager } = this.DocumentManager
    const ParagraphClass = paragraphClasses[ArrangingType]
    if (!ParagraphClass) throw new Error()
    return new ParagraphClass(CharsManager, PropertyManager, node, this.CharCacheInfoPool, this.measurer)
  }

  GetParagraphByParagraphNumber(paragraphNumber: number): ParagraphBase | null {
    // Until the next layout the list can still hold paragraphs whose nodes were deleted, and their
    // numbers must not match.
    return this.paragraphs.firstOrDefault(
      ({ ParagraphNode: node }) => !node.IsDeleted && node.ParagraphNumber === paragraphNumber,
    )
  }

  GetParagraphByCaretOffset(caret: CaretOffset): ParagraphBase {
    const node = this.DocumentManager.CharsManager.ParagraphTree.GetParagraphNodeByCaretOffset(caret)
    return this.paragraphs.get(node.ParagraphNumber - 1)!
  }

  /** A paragraph reaches to the next one's start. Points before the first belong to it. */
  GetParagraphByPosition(point: Point): ParagraphBase {
    const paragraphs = this.paragraphs.asArray()
    const place = this.fromTextStart(point)
    const across = this.DocumentManager.ArrangingType === 'Horizontal' ? place.Y : place.X
    // Paragraphs are stacked in order, so the last one that starts at or before the point is the
    // one that holds it. A point far behind the text finds the last paragraph.
    return paragraphs.findLast((paragraph) => paragraph.VisualTop <= across) ?? this.paragraphs.first()
  }

  GetCaretOffsetByPosition(point: Point): CaretOffset {
    const paragraph = this.GetParagraphByPosition(point)
    const { X, Y } = this.fromTextStart(point)
    const start = paragraph.GetFirstLinePosition()
    const isHorizontal = this.DocumentManager.ArrangingType === 'Horizontal'
    // The paragraph counts from its first line, so the start of that line is taken off in the
    // direction in which lines are stacked.
    return paragraph.GetCaretOffsetByParagraphPosition(isHorizontal ? new Point(X, Y - start) : new Point(X - start, Y))
  }

  /** The char under a point, or the default offset. */
  GetDocumentOffsetByPositionFromRunBounds(point: Point): DocumentOffset {
    // The point is passed without taking off the paragraph's start, since the paragraph does that
    // itself here.
    return this.GetParagraphByPosition(point).GetDocumentOffsetByPositionFromRunBounds(this.fromTextStart(point))
  }

  /** Columns from right to left count x from the right edge. */
  private fromTextStart(point: Point): Point {
    const { ArrangingType: arrangingType, EditorWidth } = this.DocumentManager
    // In a box 300 px wide, x 290 becomes 10.
    return arrangingType === 'Vertical' ? new Point(EditorWidth - point.X, point.Y) : point
  }

  /** Horizontal text leaves out the space before the paragraph, which the caret adds. */
  GetRunBoundsByCaretOffset(caret: CaretOffset): Rect {
    const { ArrangingType: arrangingType, EditorWidth } = this.DocumentManager
    const paragraph = this.GetParagraphByCaretOffset(caret)
    const bounds = paragraph.GetRunBoundsByCaretOffset(caret)
    const { VisualTop, LineRenderDatas } = paragraph
    if (arrangingType === 'Horizontal') return bounds.OffsetRect(0, VisualTop)
    if (arrangingType === 'Mongolian') return bounds.OffsetRect(VisualTop, 0)
    // Boxes are measured from the left edge of the paragraph's columns, which lies its start and
    // the thickness of its lines away from the right edge. A first paragraph of one 46 px column
    // in a box of 300 starts at x 254.
    return bounds.OffsetRect(EditorWidth - VisualTop - LineRenderDatas.sum((line) => line.Height), 0)
  }

  /** One box for each char, and a mark for each selected paragraph end and empty paragraph. */
  GetBoundsBySegment(segment: SimpleSegment): List<Rect> {
    return this.getBounds(segment, GetRunBoundsBySegmentFromParagraph)
  }

  /** The same with one box for each line. */
  GetLineBoundsBySegment(segment: SimpleSegment): List<Rect> {
    return this.getBounds(segment, GetLineBoundsBySegment)
  }

  private getBounds(segment: SimpleSegment, getTextBounds: typeof GetLineBoundsBySegment): List<Rect> {
    const { ArrangingType: arrangingType, EditorWidth, SelectionContainsEmptyLine } = this.DocumentManager
    const isHorizontal = arrangingType === 'Horizontal'
    const markSize = LayoutConstants.EmptyLineSelectionSize
    const bounds = new List<Rect>()
    for (const paragraph of this.paragraphs) {
      const { Length, EndOffset } = paragraph.ParagraphNode
      const textBounds = getTextBounds(paragraph, segment, EditorWidth)
      bounds.pushRange(textBounds)
      // The segment must reach beyond the end offset: in "ab", with its end at 2, a segment up to
      // 2 selects the text but not the paragraph end.
      const isEndSelected = segment.FrontOffset <= EndOffset && EndOffset < segment.BehindOffset
      if (!isEndSelected || (!Length && !SelectionContainsEmptyLine)) continue

      // Cloned because the last text box is already in the result and must keep its place and
      // size. Without selected text the mark starts from the tail of the paragraph.
      const mark = textBounds.lastOrDefault()?.Clone() ?? CreateTailRect(paragraph, EditorWidth)
      // Behind text the mark follows the last box: one at x 10 that is 10 wide puts it at 20. In
      // an empty paragraph it stays where the text would begin.
      if (Length && isHorizontal) mark.X = mark.Right
      if (Length && !isHorizontal) mark.Y = mark.Bottom
      if (isHorizontal) mark.Width = markSize
      else mark.Height = markSize
      bounds.push(mark)
    }
    return bounds
  }

  /** Shows the marker of an empty paragraph faintly, and only while the caret is in it. */
  UpdateMarkerState() {
    const { IsDocumentBuilding, CharsManager, PropertyManager, Selection, IsEditable, CaretInfo } = this.DocumentManager
    const { ParagraphTree } = CharsManager
    // During building, or while the list lags behind the tree, the next layout brings the
    // opacities up to date.
    if (IsDocumentBuilding || this.paragraphs.Count !== ParagraphTree.ParagraphCount) return

    // A caret's offset is that of the char before it, so one more is where the paragraph it stands
    // at the start of begins.
    const caretPlace = CaretInfo.CurrentCaretOffset.Offset + 1
    const opacities = new Dictionary<number, number>()
    ParagraphTree.forEach((node, index) => {
      // Paragraphs without a marker have no entry; the keys are indexes from 0, not paragraph
      // numbers.
      if (!PropertyManager.GetParagraphProperty(index).HasMarker) return
      const hasCaret = Selection.IsEmpty && IsEditable && node.StartOffset === caretPlace
      opacities.set(index, node.Length ? 1 : hasCaret ? 0.5 : 0)
    })
    this.emit(RenderManagerEvent.UpdateMarkerOpacity, opacities)
  }
}

/**
 * An empty paragraph gives a segment of length 0 at its start, which a change there still has to
 * reach.
 */
const segmentOf = ({ StartOffset, Length }: ParagraphNode) => new SimpleSegment(StartOffset, Length)
