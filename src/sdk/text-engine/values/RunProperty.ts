/*
 * Holds the look of a run of chars and decides when two looks are the same. Values with limits sit
 * behind setters, and copying goes through those setters, so a copy obeys the same limits. `Clone`
 * and `SetRunProperty` both end in `CopyRunProperty`, which gives the target its own brush,
 * effects and dash style. A new field therefore has to be added to both `CopyRunProperty` and
 * `Equals`.
 */
import { clamp } from 'lodash-es'
import { ColorBrush, type Brush } from './brushes'
import { EditorDefaults } from './constants'
import type { BaselineAlignment, FontStyle, FontVariants, FontWeight, RunUnderline } from './enums'
import { EffectArgsCollection } from './textEffects'

export interface UnderlineDashStyle {
  offset: number
  dashes: number[]
}

/**
 * The formatting of chars. An interned one is shared by every char that has it: clone it, change the clone and intern
 * that.
 */
export class RunProperty {
  private fontVariants: FontVariants = 'Normal'
  private fontSize: number = EditorDefaults.DefaultFontSize
  FontFamily: string = EditorDefaults.DefaultFontFamily
  FontStyle: FontStyle = 'Normal'
  FontWeight: FontWeight = 'Normal'
  Background = 'Transparent'
  Foreground: Brush = new ColorBrush('Black')
  private opacity = 1
  /** None and the empty text both mean no link. */
  Hyperlink?: string | null = undefined
  IsHyperlinkHit = false
  UnderlineBrush?: string | null = undefined
  BaselineAlignment: BaselineAlignment = 'Baseline'
  Underline: RunUnderline = 'None'
  private effectsArgs = new EffectArgsCollection()
  /** None draws a solid underline. */
  UnderlineDashStyle?: UnderlineDashStyle | null = undefined

  get FontVariants() {
    return this.fontVariants
  }
  /**
   * An unknown value fails here instead of being replaced, and the old value stays.
   */
  set FontVariants(value: FontVariants) {
    if (value !== 'Normal' && value !== 'Subscript' && value !== 'Superscript') throw new Error()
    this.fontVariants = value
  }

  /** Px, 1 to 65536. */
  get FontSize() {
    return this.fontSize
  }
  /**
   * Out-of-range sizes are moved to the nearest limit without an error: 0 becomes 1.
   */
  set FontSize(value: number) {
    this.fontSize = clamp(value, 1, 65536)
  }

  get Opacity() {
    return this.opacity
  }
  /**
   * Clamped to 0 to 1, so 1.5 is stored as 1.
   */
  set Opacity(value: number) {
    this.opacity = clamp(value, 0, 1)
  }

  get EffectsArgs() {
    return this.effectsArgs
  }
  /**
   * The collection is kept as given, not copied. Whoever passes it in shares it unless they clone
   * it first, as `CopyRunProperty` does.
   */
  set EffectsArgs(value: EffectArgsCollection) {
    if (!value) throw new Error()
    this.effectsArgs = value
  }

  /**
   * Cheap comparisons come first; brushes, effects and dashes are compared by content, so a clone
   * with its own objects can still be equal.
   */
  Equals(other?: RunProperty | null): boolean {
    if (this === other) return true
    return (
      other instanceof RunProperty &&
      this.fontSize === other.fontSize &&
      this.FontFamily === other.FontFamily &&
      this.fontVariants === other.fontVariants &&
      this.FontStyle === other.FontStyle &&
      this.opacity === other.opacity &&
      this.FontWeight === other.FontWeight &&
      this.Underline === other.Underline &&
      this.UnderlineBrush === other.UnderlineBrush &&
      this.IsHyperlinkHit === other.IsHyperlinkHit &&
      (this.Hyperlink || '') === (other.Hyperlink || '') &&
      this.BaselineAlignment === other.BaselineAlignment &&
      this.Background === other.Background &&
      this.Foreground.Equals(other.Foreground) &&
      this.effectsArgs.Equals(other.effectsArgs) &&
      this.underlineDashStyleEqual(other.UnderlineDashStyle)
    )
  }

  Clone(): RunProperty {
    const copy = new RunProperty()
    this.CopyRunProperty(this, copy)
    return copy
  }

  /**
   * Overwrites this object in place, so everyone who holds it sees the change.
   */
  SetRunProperty(other: RunProperty) {
    this.CopyRunProperty(other, this)
  }

  CopyRunProperty(source: RunProperty, target: RunProperty) {
    target.FontVariants = source.FontVariants
    target.FontSize = source.FontSize
    target.Opacity = source.Opacity
    target.FontStyle = source.FontStyle
    target.BaselineAlignment = source.BaselineAlignment
    target.FontWeight = source.FontWeight
    // A source with an empty family leaves the target's as it was; in a clone that is the default
    // family.
    if (source.FontFamily) target.FontFamily = source.FontFamily
    target.Background = source.Background
    target.Foreground = source.Foreground.Clone()
    target.UnderlineBrush = source.UnderlineBrush
    target.Underline = source.Underline
    target.EffectsArgs = source.EffectsArgs.Clone()
    target.Hyperlink = source.Hyperlink
    target.IsHyperlinkHit = source.IsHyperlinkHit
    target.UnderlineDashStyle = copyDashStyle(source.UnderlineDashStyle)
  }

  underlineDashStyleEqual(dashStyle?: UnderlineDashStyle | null): boolean {
    if (!this.UnderlineDashStyle && !dashStyle) return true
    // A missing style gives the empty text, which no existing style gives, since its offset is
    // always written.
    return dashText(this.UnderlineDashStyle) === dashText(dashStyle)
  }
}

/**
 * Copies the array as well, so changing the dashes of one property doesn't reach the other. Null
 * becomes undefined.
 */
export function copyDashStyle(style?: UnderlineDashStyle | null): UnderlineDashStyle | undefined {
  return style ? { offset: style.offset, dashes: [...style.dashes] } : undefined
}

/**
 * Offset first, then the dashes: offset 1 with dashes 4 and 2 reads "1,4,2".
 */
const dashText = (style?: UnderlineDashStyle | null) => (style ? [style.offset, ...style.dashes].join() : '')
