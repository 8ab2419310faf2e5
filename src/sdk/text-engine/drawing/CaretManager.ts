import type { CaretLayer } from './CaretLayer'
import type { DocumentManager } from '../editing/DocumentManager'
import type { RenderManager } from '../layout/RenderManager'
import { Features } from '../text/features'
import { ColorBrush, type Brush } from '../values/brushes'
import { LayoutConstants } from '../values/constants'
import { CaretInfoEvent, CaretType, DocumentManagerEvent, RenderManagerEvent } from '../values/enums'
import type { BaseEventEmitter } from '../values/events'
import { Rect } from '../values/geometry'
import type { FillEffectArgs } from '../values/textEffects'

const blinkMs = 350

/** Decides when the caret shows, where it stands and how it is painted. */
export class CaretManager {
  CaretType: CaretType = CaretType.Normal
  /** Whether the keyboard focus is within the text. Without it the caret shows only for a moment after each change. */
  IsKeyboardFocusWithinChanged = false
  private readonly documentManager: DocumentManager
  private readonly renderManager: RenderManager
  private readonly caretLayer: CaretLayer
  private readonly occasions: [source: BaseEventEmitter, event: string][]
  private blinkTimer?: ReturnType<typeof setInterval>
  private isUpdating = false

  constructor(documentManager: DocumentManager, renderManager: RenderManager, caretLayer: CaretLayer) {
    this.documentManager = documentManager
    this.renderManager = renderManager
    this.caretLayer = caretLayer
    this.occasions = [
      [renderManager, RenderManagerEvent.RenderCompleted],
      [documentManager.CaretInfo, CaretInfoEvent.OffsetChanged],
      [documentManager, DocumentManagerEvent.SelectionChanged],
      [documentManager, DocumentManagerEvent.ArrangingTypeChanged],
    ]
    this.initEvent()
  }

  initEvent() {
    for (const [source, event] of this.occasions) source.on(event, this.HandleCaretVisibility)
  }

  removeEvent() {
    for (const [source, event] of this.occasions) source.remove(event, this.HandleCaretVisibility)
    this.StopBlink()
  }

  Show() {
    this.HandleCaretVisibility()
  }

  Hide() {
    this.StopBlink()
  }

  readonly HandleCaretVisibility = () => {
    const { Selection, IsEditable, CurrentFeature, IsDocumentBuilding, CaretInfo } = this.documentManager
    if (!Selection.IsEmpty || !IsEditable || !CurrentFeature.HasFeature(Features.CaretAnimation)) return this.Hide()
    // The layout that follows shows the caret.
    if (IsDocumentBuilding || !this.renderManager.Paragraphs.any()) return

    this.UpdateCaret(true)
    const { Bounds, Brush, IsAutoBrush } = CaretInfo
    const isInvisible = !IsAutoBrush && Brush.Type === 'ColorBrush' && Brush.Color === 'Transparent'
    if (isInvisible || Bounds.Equals(Rect.Empty)) return this.StopBlink()
    this.caretLayer.SetCaret(CaretInfo)
    this.StartBlink()
  }

  /** Each change of the caret begins with it visible. */
  StartBlink() {
    clearInterval(this.blinkTimer)
    this.caretLayer.ShowCaret()
    this.blinkTimer = setInterval(() => {
      if (this.IsKeyboardFocusWithinChanged) this.caretLayer.ReverseCaretVisibility()
      else this.caretLayer.HideCaret()
    }, blinkMs)
  }

  StopBlink() {
    clearInterval(this.blinkTimer)
    this.caretLayer.HideCaret()
  }

  UpdateCaret(notify: boolean) {
    // Until the layout has caught up with the text, it can't place the caret.
    if (this.isUpdating || this.documentManager.IsDocumentBuilding) return
    this.isUpdating = true
    try {
      this.UpdateCaretBounds(notify)
      this.UpdateCaretBrush(notify)
    } finally {
      this.isUpdating = false
    }
  }

  UpdateCaretBounds(notify: boolean) {
    const { CaretInfo, ArrangingType } = this.documentManager
    const caret = CaretInfo.CurrentCaretOffset
    const run = this.renderManager.GetRunBoundsByCaretOffset(caret)
    const before = this.renderManager.GetParagraphByCaretOffset(caret).GetRenderParagraphBefore()
    const bounds =
      ArrangingType === 'Horizontal'
        ? Rect.of(run.Right, run.Y + before, 1, run.Height)
        : Rect.of(run.X, run.Bottom, run.Width, 1)
    CaretInfo.UpdateCaretBounds(bounds, notify)
  }

  UpdateCaretBrush(notify: boolean) {
    this.documentManager.CaretInfo.UpdateCaretBrush(this.chooseBrush(), notify)
  }

  /** None leaves the brush as it is. */
  private chooseBrush(): Brush | null {
    if (this.CaretType === CaretType.DragOver) return null
    if (this.CaretType !== CaretType.Normal) return new ColorBrush('Transparent')
    if (!this.documentManager.Selection.IsEmpty) return null
    return this.documentManager.CaretInfo.IsAutoBrush ? this.GetCurrentCaretBrush() : new ColorBrush('black')
  }

  /** The colour of what would be typed. */
  GetCurrentCaretBrush(): Brush {
    const { Hyperlink, IsHyperlinkHit, EffectsArgs, Foreground } =
      this.documentManager.PropertyManager.CurrentRunProperty
    if (Hyperlink) {
      return new ColorBrush(IsHyperlinkHit ? LayoutConstants.HyperlinkHitBrush : LayoutConstants.HyperlinkBrush)
    }
    const fill = EffectsArgs.AsEnumerable().firstOrDefault(({ Type }) => Type === 'Fill') as FillEffectArgs | null
    return fill?.FillBrush ?? Foreground
  }
}
