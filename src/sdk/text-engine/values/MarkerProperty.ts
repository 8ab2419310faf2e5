/*
 * Describes what stands in front of a paragraph, and lets a paragraph's formatting copy and
 * compare it. A marker holds an optional number format of its own, which it clones and compares
 * through that object's methods.
 */
import type { TextChar } from '../text/chars'
import type { AutoNumberType } from './enums'

/** A paragraph's bullet, or its numbering when `AutoNumber` is set. */
export class MarkerProperty {
  MarkerChar: TextChar | null = null
  AutoNumber: AutoNumberProperty | null = null
  FontFamily: string | null = null

  /**
   * The font doesn't count: a marker with only `FontFamily` set is still empty.
   */
  IsEmpty(): boolean {
    return !this.MarkerChar?.TextCharObject && !this.AutoNumber
  }

  /**
   * `FontFamily` stays, so a cleared marker can differ from a new one.
   */
  Clear() {
    this.MarkerChar = null
    this.AutoNumber = null
  }

  Clone(): MarkerProperty {
    const copy = new MarkerProperty()
    // Shared, not copied: `Equals` compares chars by identity, so a copied char would make the
    // clone unequal.
    copy.MarkerChar = this.MarkerChar
    copy.AutoNumber = this.AutoNumber?.Clone() ?? null
    copy.FontFamily = this.FontFamily
    return copy
  }

  /** One-sided: a marker without a number doesn't ask whether the other one has a number. */
  Equals(other?: MarkerProperty | null): boolean {
    return (
      other instanceof MarkerProperty &&
      this.FontFamily === other.FontFamily &&
      this.MarkerChar === other.MarkerChar &&
      (!this.AutoNumber || this.AutoNumber.Equals(other.AutoNumber))
    )
  }
}

export class AutoNumberProperty {
  StartAt = 1
  AutoNumberType: AutoNumberType = 'ArabicPeriod'

  Clone(): AutoNumberProperty {
    const copy = new AutoNumberProperty()
    copy.AutoNumberType = this.AutoNumberType
    copy.StartAt = this.StartAt
    return copy
  }

  Equals(other?: AutoNumberProperty | null): boolean {
    return (
      other instanceof AutoNumberProperty &&
      this.AutoNumberType === other.AutoNumberType &&
      this.StartAt === other.StartAt
    )
  }
}
