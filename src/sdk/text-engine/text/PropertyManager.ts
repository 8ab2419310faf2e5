import { FontFallbackResolver } from '../fonts/FontFallbackResolver'
import { ColorBrush } from '../values/brushes'
import { Dictionary, Enumerable, List } from '../values/collections'
import { EditorDefaults, indentOfLevel, LayoutConstants } from '../values/constants'
import { CharsManagerEvent, PropertyManagerEvent, TextWrapping } from '../values/enums'
import { BaseEventEmitter, ValueChangeEventArgs } from '../values/events'
import type { ParagraphProperty } from '../values/ParagraphProperty'
import type { LineProperty, RichTextProperty } from '../values/RichTextProperty'
import { RunProperty } from '../values/RunProperty'
import { FillEffectArgs } from '../values/textEffects'
import type { CharsManager } from './CharsManager'
import { DocumentOffset } from './offsets'
import type { ParagraphNode } from './ParagraphNode'
import type { SimpleSegment } from './segments'
import { countDelimiters } from './TextUtil'

/**
 * The formatting of one document. Values are interned: each char and each paragraph holds the index of a value that
 * it shares with others. Entries are never removed, so the indexes that an undo step keeps stay valid.
 */
export class PropertyManager extends BaseEventEmitter {
  readonly RunPropDic = new Dictionary<number, RunProperty>()
  readonly ParagraphPropDic = new Dictionary<number, ParagraphProperty>()
  /** One index for each char. */
  RunProperties = new List<number>()
  /** One index for each paragraph. */
  ParagraphProperties: List<number>
  /** The editor's own formatting, which a reset applies. */
  DefaultRunProperty = new RunProperty()
  TextWrapping: TextWrapping = TextWrapping.Wrap
  /** Stored line breaks by paragraph index. The next layout takes them in place of breaking the lines itself. */
  ParagraphLineInfoRenderingData = new Dictionary<number, List<LineProperty>>()
  private readonly charsManager: CharsManager
  private currentRunProperty!: RunProperty
  private currentParagraphProperty!: ParagraphProperty

  constructor(paragraphProperty: ParagraphProperty, charsManager: CharsManager) {
    super()
    this.charsManager = charsManager
    this.SetCurrentParagraphProperty(paragraphProperty)
    this.SetCurrentRunProperty(paragraphProperty.DefaultRunProperty)
    this.ParagraphProperties = new List([this.GetParagraphPropertyIndex(paragraphProperty)])
    this.DefaultRunProperty.FontSize = EditorDefaults.DefaultFontSize
    this.DefaultRunProperty.FontFamily = EditorDefaults.DefaultFontFamily
    this.initEvent()
  }

  initEvent() {
    this.charsManager.on(CharsManagerEvent.ParagraphInserted, this.handleParagraphInserted)
    this.charsManager.on(CharsManagerEvent.ParagraphRemoving, this.handleParagraphRemoving)
    this.charsManager.on(CharsManagerEvent.DocumentTreeBuilt, this.handleDocumentTreeBuilt)
  }

  removeEvent() {
    this.charsManager.remove(CharsManagerEvent.ParagraphInserted, this.handleParagraphInserted)
    this.charsManager.remove(CharsManagerEvent.ParagraphRemoving, this.handleParagraphRemoving)
    this.charsManager.remove(CharsManagerEvent.DocumentTreeBuilt, this.handleDocumentTreeBuilt)
  }

  /** What the next typed char takes. Never a table entry, so it may be changed. */
  get CurrentRunProperty(): RunProperty {
    return this.currentRunProperty
  }
  set CurrentRunProperty(value: RunProperty) {
    const old = this.currentRunProperty
    this.currentRunProperty = value
    this.emit(PropertyManagerEvent.CurrentRunPropertyChanged, new ValueChangeEventArgs(old, value))
  }

  get CurrentParagraphProperty(): ParagraphProperty {
    return this.currentParagraphProperty
  }
  set CurrentParagraphProperty(value: ParagraphProperty) {
    const old = this.currentParagraphProperty
    this.currentParagraphProperty = value
    this.emit(PropertyManagerEvent.CurrentParagraphPropertyChanged, new ValueChangeEventArgs(old, value))
  }

  /** Keeps a copy. */
  SetCurrentRunProperty(runProperty: RunProperty) {
    const current = this.currentRunProperty
    if (current?.Equals(runProperty) && runProperty.Equals(current)) return
    this.CurrentRunProperty = runProperty.Clone()
  }

  /** Keeps a copy. */
  SetCurrentParagraphProperty(paragraphProperty: ParagraphProperty) {
    const current = this.currentParagraphProperty
    // Marker equality is one-sided.
    if (current?.Equals(paragraphProperty) && paragraphProperty.Equals(current)) return
    this.CurrentParagraphProperty = paragraphProperty.Clone()
  }

  /** Stores the value itself when no equal one is known: don't change it afterwards. */
  GetRunPropertyIndex(runProperty: RunProperty): number {
    return intern(this.RunPropDic, runProperty)
  }

  GetParagraphPropertyIndex(paragraphProperty: ParagraphProperty): number {
    return intern(this.ParagraphPropDic, paragraphProperty)
  }

  /** Clone the result before changing it. */
  GetRunProperty(offset: number | DocumentOffset): RunProperty {
    const index = (typeof offset === 'number' ? new DocumentOffset(offset) : offset).Offset
    if (!this.RunProperties.Count) return this.CurrentRunProperty
    const key = this.RunProperties.get(index)
    return key === null ? this.GetParagraphProperty(0).DefaultRunProperty : this.RunPropDic.get(key)
  }

  /** By paragraph index, from 0. Clone the result before changing it. */
  GetParagraphProperty(index: number): ParagraphProperty {
    if (!this.ParagraphProperties.Count) return this.CurrentParagraphProperty
    return this.ParagraphPropDic.get(this.ParagraphProperties.get(index) ?? 0)
  }

  /** A new property for drawing: fallback fonts, the colours of links, and effects with the run's opacity. */
  GetRenderRunProperty(offset: number | DocumentOffset): RunProperty {
    const stored = this.GetRunProperty(offset)
    const rendered = stored.Clone()
    rendered.FontFamily = FontFallbackResolver.getRenderFontFamilyRules(rendered.FontFamily)
    if (stored.Hyperlink) {
      const { HyperlinkBrush, HyperlinkHitBrush } = LayoutConstants
      rendered.Underline = 'Underline'
      rendered.Foreground = new ColorBrush(rendered.IsHyperlinkHit ? HyperlinkHitBrush : HyperlinkBrush)
      rendered.Opacity = 1
      return rendered
    }

    const effects = rendered.EffectsArgs
    if (stored.Foreground.Type !== 'ColorBrush' && !effects.ContainsType('Fill')) {
      const fill = new FillEffectArgs()
      fill.FillBrush = stored.Foreground.Clone()
      effects.Add(fill)
    }
    for (const effect of effects.AsEnumerable()) effect.Opacity = rendered.Opacity
    return rendered
  }

  /** For list numbers, which look like the text behind them. */
  GetRenderDefaultRunProperty(runProperty: RunProperty): RunProperty {
    const rendered = runProperty.Clone()
    rendered.FontFamily = FontFallbackResolver.getRenderFontFamilyRules(rendered.FontFamily)
    return rendered
  }

  /**
   * Gives chars that have just replaced those of the segment the current formatting.
   *
   * An edit that replaces nothing by nothing at the start of a list paragraph removes the marker: that is a backspace
   * there. Edits that end up empty for another reason (no room, a cancelled composition) pass `keepsMarker`.
   */
  ReplaceWithCurrentProperty(segment: SimpleSegment, insertedCount: number, keepsMarker = false) {
    const { StartOffset, Length } = segment
    this.RunProperties.RemoveRange(StartOffset, Length)
    const current = this.GetRunPropertyIndex(this.CurrentRunProperty.Clone())
    this.RunProperties.InsertRange(StartOffset, Enumerable.repeat(current, insertedCount))

    if (insertedCount || Length || keepsMarker) return
    const node = this.charsManager.ParagraphTree.GetParagraphNodeByDocumentOffset(StartOffset)
    if (node.StartOffset === StartOffset) this.removeMarker(node.ParagraphNumber - 1)
  }

  /** Gives chars that have just replaced those of the segment the formatting they came with. */
  ReplaceWithRichTextProperty(segment: SimpleSegment, richText: RichTextProperty) {
    this.RunProperties.RemoveRange(segment.StartOffset, segment.Length)
    this.RunProperties.InsertRange(segment.StartOffset, this.internRuns(richText.RunProperties))

    const node = this.charsManager.ParagraphTree.GetParagraphNodeByDocumentOffset(segment.FrontOffset)
    const index = node.ParagraphNumber - 1
    const newlines = countDelimiters(richText.CharObjects)
    // The char list has given the new paragraphs entries of their own already.
    this.ParagraphProperties.RemoveRange(index + 1, newlines)
    if (segment.FrontOffset !== node.StartOffset) {
      richText.ParagraphProperties.set(0, this.GetParagraphProperty(index))
    }
    this.ParagraphProperties.RemoveRange(index, 1)
    const indexes = this.internParagraphs(richText.ParagraphProperties.toArray(), newlines + 1)
    if (!this.charsManager.CharCount) this.ParagraphProperties.clear()
    this.ParagraphProperties.InsertRange(index, indexes)

    const last = richText.CharObjects.Count
      ? richText.RunProperties.lastOrDefault()
      : richText.ParagraphProperties.lastOrDefault()?.DefaultRunProperty
    if (last) this.SetCurrentRunProperty(last)
  }

  private internRuns(runProperties: List<RunProperty>): number[] {
    // The chars of one run share one object.
    let last: RunProperty | undefined
    let lastIndex = 0
    return runProperties.toArray().map((runProperty) => {
      if (runProperty !== last) {
        last = runProperty
        lastIndex = this.GetRunPropertyIndex(runProperty)
      }
      return lastIndex
    })
  }

  /** Foreign data may hold more or fewer properties than its text has paragraphs. */
  private internParagraphs(properties: ParagraphProperty[], paragraphCount: number): number[] {
    if (!properties.length) return []
    return Array.from({ length: paragraphCount }, (_, index) =>
      this.GetParagraphPropertyIndex(properties[index] ?? properties.at(-1)!),
    )
  }

  private removeMarker(index: number) {
    const property = this.GetParagraphProperty(index)
    if (!property.HasMarker) return

    const unmarked = property.Clone()
    unmarked.MarkerProperty!.Clear()
    unmarked.Indent = 0
    unmarked.MarginLeft = indentOfLevel(unmarked.IndentLevel)
    this.ParagraphProperties.set(index, this.GetParagraphPropertyIndex(unmarked))
    this.SetCurrentParagraphProperty(unmarked)
  }

  /** A split paragraph keeps its formatting on both halves; the new end takes what is being typed. */
  private readonly handleParagraphInserted = (node: ParagraphNode) => {
    const index = node.ParagraphNumber - 1
    const property = this.GetParagraphProperty(index - 1).Clone()
    property.DefaultRunProperty = this.CurrentRunProperty.Clone()
    this.ParagraphProperties.insert(index, this.GetParagraphPropertyIndex(property))
  }

  private readonly handleParagraphRemoving = (node: ParagraphNode) => {
    this.ParagraphProperties.RemoveRange(node.ParagraphNumber - 1, 1)
  }

  private readonly handleDocumentTreeBuilt = (nodes: List<ParagraphNode>) => {
    this.SetCurrentParagraphProperty(this.GetParagraphProperty(0))
    const index = this.GetParagraphPropertyIndex(this.CurrentParagraphProperty.Clone())
    this.ParagraphProperties.clear()
    this.ParagraphProperties.pushRange(Enumerable.repeat(index, nodes.Count))
  }
}

/** The stored value's `Equals` decides, and the lowest index wins: changes in place can make two entries equal. */
function intern<Property extends { Equals(other: Property): boolean }>(
  table: Dictionary<number, Property>,
  property: Property,
): number {
  const count = table.count()
  for (let index = 0; index < count; index++) if (table.get(index).Equals(property)) return index
  table.set(count, property)
  return count
}
