/*
 * Walks the paragraphs in document order and works out for each its indents and, where it has a
 * marker, the visual to draw. Numbers come from a counter that lives for one pass, while visuals
 * are kept from pass to pass and built anew only when formatting, text or direction differ. The
 * size of a visual feeds the indents, and these in turn give the visual its place.
 */
import type { CharMeasurer } from '../fonts/CharMeasurer'
import type { DocumentManager } from '../editing/DocumentManager'
import { TextEffectFactory } from '../drawing/TextEffectFactory'
import { TextChar } from '../text/chars'
import type { ParagraphNode } from '../text/ParagraphNode'
import { TextUtil } from '../text/TextUtil'
import { Dictionary, List } from '../values/collections'
import type { ArrangingType } from '../values/enums'
import { Rect } from '../values/geometry'
import { CalculateIndent } from '../values/paragraphHelpers'
import type { ParagraphProperty } from '../values/ParagraphProperty'
import { ParagraphTextBeforeData, type MarkerCharVisual } from './lineRecords'
import { ListNumbering } from './ListNumbering'
import { MarkerHelper } from './MarkerHelper'

interface KnownMarker {
  property: ParagraphProperty
  text: string
  arrangingType: ArrangingType
  visual: MarkerCharVisual | null
}

/** The indents and the bullets or numbers of a document's paragraphs. A marker keeps its element while it is the same. */
export class ListMarkers {
  private known = new Map<ParagraphNode, KnownMarker>()
  private readonly documentManager: DocumentManager
  private readonly measurer?: CharMeasurer

  constructor(documentManager: DocumentManager, measurer?: CharMeasurer) {
    this.documentManager = documentManager
    this.measurer = measurer
  }

  /** After changes within formatting that paragraphs share. */
  forget() {
    // Formatting is compared by identity, so an edit inside the same object would otherwise bring
    // back the old visual.
    this.known.clear()
  }

  /** By paragraph number, from 1. */
  PreParagraphDatas(): Dictionary<number, ParagraphTextBeforeData> {
    const { CharsManager, PropertyManager } = this.documentManager
    const isHorizontal = this.documentManager.ArrangingType === 'Horizontal'
    const numbering = new ListNumbering()
    const shown = new Map<ParagraphNode, KnownMarker>()
    const datas = new Dictionary<number, ParagraphTextBeforeData>()
    CharsManager.ParagraphTree.forEach((node, index) => {
      const property = PropertyManager.GetParagraphProperty(index)
      // Called for paragraphs without a marker too, so the counter sees the whole sequence.
      // Without a number, the marker's own char is shown.
      const number = numbering.next(property, node)
      const data = new ParagraphTextBeforeData()
      data.NotFirstLineTextIndent = property.MarginLeft
      datas.set(index + 1, data)
      if (!property.HasMarker) {
        data.FirstLineTextIndent = CalculateIndent(property).textIndent
        return
      }

      const marker = this.getMarker(node, property, number ?? property.MarkerProperty!.MarkerChar!.TextCharObject)
      shown.set(node, marker)
      const { visual, text } = marker
      // A marker without a visual counts as 0 by 0, and its paragraph still gets indents.
      const { Width = 0, Height = 0 } = visual?.Bounds ?? {}
      const { textIndent, markerIndent } = CalculateIndent(property, isHorizontal ? Width : Height)
      data.FirstLineTextIndent = textIndent
      data.MarkerChar = text
      data.MarkerCharVisual = visual
      if (visual) {
        // Width and height carry over, so a reused visual moves without being measured again. With
        // a size of 12 by 30 and a marker indent of 8, it lies at 8, 0 in horizontal text and at
        // 0, 8 in columns.
        visual.Bounds = Rect.of(isHorizontal ? markerIndent : 0, isHorizontal ? 0 : markerIndent, Width, Height)
      }
    })
    // Replacing the map drops the markers of paragraphs that were removed or no longer have one.
    this.known = shown
    return datas
  }

  private getMarker(node: ParagraphNode, property: ParagraphProperty, text: string): KnownMarker {
    const { ArrangingType: arrangingType } = this.documentManager
    const known = this.known.get(node)
    if (known?.property === property && known.text === text && known.arrangingType === arrangingType) return known
    return { property, text, arrangingType, visual: this.buildVisual(property, text) }
  }

  private buildVisual(property: ParagraphProperty, text: string): MarkerCharVisual | null {
    const { ArrangingType, PropertyManager } = this.documentManager
    const { DefaultRunProperty, MarkerProperty } = property
    const runProperty = PropertyManager.GetRenderDefaultRunProperty(DefaultRunProperty)
    // Automatic numbers keep the font of the text; other markers may bring their own.
    if (!MarkerProperty!.AutoNumber && MarkerProperty!.FontFamily) runProperty.FontFamily = MarkerProperty!.FontFamily
    const visual = MarkerHelper.BuildMarkerCharVisual(
      runProperty,
      MarkerProperty!,
      new TextChar(text),
      TextUtil.GetTextCharHeight(DefaultRunProperty),
      ArrangingType !== 'Horizontal',
      this.measurer,
    )
    if (visual && DefaultRunProperty.EffectsArgs.Any()) {
      // Opacity moves from the glyph to its effects: at 0.5 each effect gets 0.5 and the clone
      // gets 1. The value is read from runProperty, which keeps it, and all this must be set
      // before the effect chars are made from the visual.
      const drawn = (visual.RunProperty = runProperty.Clone())
      for (const effect of drawn.EffectsArgs.AsEnumerable()) effect.Opacity = runProperty.Opacity
      drawn.FontVariants = 'Normal'
      drawn.Opacity = 1
      visual.EffectCharViews = TextEffectFactory.CreateTextEffectChar(
        this.measurer,
        new List([visual]),
        drawn.EffectsArgs,
        0,
        ArrangingType,
      )
    }
    return visual
  }
}
