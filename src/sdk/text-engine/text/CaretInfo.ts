/*
 * Keeps where the caret stands, its brush and the direction of the text, and tells listeners when
 * one of these changes. A setter or update method stores the new value first and emits afterwards,
 * so a listener that reads the caret already sees the new state, with the old value in the event
 * arguments. Offset and direction announce a real change by themselves, brush and bounds only if
 * the caller asks.
 */
import { ColorBrush, type Brush } from '../values/brushes'
import { EditorDefaults } from '../values/constants'
import { CaretInfoEvent, type ArrangingType } from '../values/enums'
import { BaseEventEmitter, ValueChangeEventArgs } from '../values/events'
import { Rect } from '../values/geometry'
import { CaretOffset } from './offsets'

/** The caret of one document. */
export class CaretInfo extends BaseEventEmitter {
  private bounds = Rect.Empty
  private brush: Brush = new ColorBrush(EditorDefaults.DefaultBrush)
  private currentCaretOffset = CaretOffset.Default
  private arrangingType: ArrangingType = 'Horizontal'
  /** While true, the caret takes the colour of the text it stands in. */
  IsAutoBrush = true

  /** In document coordinates. */
  get Bounds() {
    return this.bounds
  }

  get Brush() {
    return this.brush
  }

  get CurrentCaretOffset() {
    return this.currentCaretOffset
  }
  set CurrentCaretOffset(value: CaretOffset) {
    const old = this.currentCaretOffset
    this.currentCaretOffset = value
    if (!old.Equals(value)) this.emit(CaretInfoEvent.OffsetChanged, new ValueChangeEventArgs(old, value))
  }

  get ArrangingType() {
    return this.arrangingType
  }
  set ArrangingType(value: ArrangingType) {
    const old = this.arrangingType
    this.arrangingType = value
    if (old !== value) this.emit(CaretInfoEvent.ArrangingTypeChanged, new ValueChangeEventArgs(old, value))
  }

  UpdateCaretBrush(brush?: Brush | null, raiseEvent = false) {
    if (!brush) return
    const old = this.brush
    this.brush = brush
    if (raiseEvent && !old.Equals(brush as never)) {
      this.emit(CaretInfoEvent.BrushChanged, new ValueChangeEventArgs(old, brush))
    }
  }

  UpdateCaretBounds(bounds: Rect, raiseEvent = false) {
    const old = this.bounds
    this.bounds = bounds
    // Compares with the bounds stored last, silent updates included: a change stored silently is
    // not announced by a later call with the same bounds.
    if (raiseEvent && !old.Equals(bounds)) {
      this.emit(CaretInfoEvent.BoundsChanged, new ValueChangeEventArgs(old, bounds))
    }
  }
}
