/*
 * Holds one summary of formatting, filled in one of two ways. For a caret, `SetRunProperty` and
 * `SetParagraphProperty` take the fields over from a single property. For a range,
 * `FeedbackOperator` compares several properties and assigns the results by field name, so the
 * names here have to match the keys of its reader tables.
 */
import { SaveInfoConverter } from '../saving/SaveInfoConverter'
import type {
  ArrangingType,
  FontStyle,
  FontVariants,
  FontWeight,
  MarkerStyle,
  RunUnderline,
  TextAlignment,
  VerticalAlignment,
} from '../values/enums'
import type { ParagraphProperty } from '../values/ParagraphProperty'
import type { RunProperty } from '../values/RunProperty'
import type { EffectArgsCollection } from '../values/textEffects'

/** What a toolbar shows. A field is undefined where no char has the property, and null where they differ. */
export class FeedbackProperty {
  FontSize?: number | null
  FontStyle?: FontStyle
  FontWeight?: FontWeight
  FontFamily?: string | null
  FontVariants?: FontVariants
  /**
   * 'None' from the start, and also what underlines that differ are given, so the type has no
   * null.
   */
  Underline: RunUnderline = 'None'
  Foreground?: string | null
  Opacity?: number | null
  TextEffects?: EffectArgsCollection | null
  /**
   * From here to `ReflectionDepth` the values come out of text effects, and `FeedbackOperator`
   * reads them for a range only.
   */
  ShadowBrush?: string | null
  ShadowAngle?: number | null
  ShadowBlur?: number | null
  ShadowOffset?: number | null
  ShadowOpacity?: number | null
  ReflectionOpacity?: number | null
  ReflectionOffset?: number | null
  ReflectionDepth?: number | null
  LineSpacing?: number | null
  ParagraphBefore?: number | null
  ParagraphAfter?: number | null
  TextHorizontalAlignment?: TextAlignment | null
  MarkerStyle?: MarkerStyle | null
  TextVerticalAlignment?: VerticalAlignment
  ArrangingType?: ArrangingType

  /** Says nothing of shadows and reflections. */
  SetRunProperty(run: RunProperty) {
    this.FontSize = run.FontSize
    this.FontStyle = run.FontStyle
    this.FontWeight = run.FontWeight
    this.FontFamily = run.FontFamily
    this.FontVariants = run.FontVariants
    this.Opacity = run.Opacity
    this.Underline = run.Underline
    this.TextEffects = run.EffectsArgs
    // Another kind of brush has no single colour to show. The field then keeps what it had, which
    // is undefined on a new object.
    if (run.Foreground.Type === 'ColorBrush') this.Foreground = run.Foreground.Color
  }

  SetParagraphProperty(paragraph: ParagraphProperty) {
    this.LineSpacing = paragraph.LineSpacing
    this.ParagraphBefore = paragraph.ParagraphBefore
    this.ParagraphAfter = paragraph.ParagraphAfter
    this.TextHorizontalAlignment = paragraph.TextAlignment
    this.MarkerStyle = SaveInfoConverter.ToMarkerStyle(paragraph.MarkerProperty)
  }
}
