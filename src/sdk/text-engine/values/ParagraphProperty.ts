import { clamp } from 'lodash-es'
import type { TextAlignment } from './enums'
import { MarkerProperty } from './MarkerProperty'
import { RunProperty } from './RunProperty'

/** The formatting of a paragraph. An interned one is shared: clone it, change the clone and intern that. */
export class ParagraphProperty {
  private indentLevel = 0
  /** Px, of every line. */
  MarginLeft = 0
  /** Px, of the first line. Negative for a hanging indent. */
  Indent = 0
  /** None and an empty marker are the same. */
  MarkerProperty: MarkerProperty | null = new MarkerProperty()
  /** A factor of the normal line spacing. */
  LineSpacing = 1
  TextAlignment: TextAlignment = 'Left'
  /** Formats what belongs to no char: the marker, an empty paragraph, a caret at the start of a line. */
  DefaultRunProperty = new RunProperty()
  /** Px. */
  ParagraphBefore = 0
  /** Px. */
  ParagraphAfter = 0
  /** Px. Above 0 it takes the place of `LineSpacing`. */
  FixedLineSpacing = 0

  /** 0 to 8. */
  get IndentLevel() {
    return this.indentLevel
  }
  set IndentLevel(value: number) {
    this.indentLevel = clamp(value, 0, 8)
  }

  /** True when this paragraph shows a bullet or a number. */
  get HasMarker(): boolean {
    return !!this.MarkerProperty && !this.MarkerProperty.IsEmpty()
  }

  Equals(other?: ParagraphProperty | null): boolean {
    if (this === other) return true
    return (
      other instanceof ParagraphProperty &&
      this.LineSpacing === other.LineSpacing &&
      this.TextAlignment === other.TextAlignment &&
      this.Indent === other.Indent &&
      this.MarginLeft === other.MarginLeft &&
      this.ParagraphBefore === other.ParagraphBefore &&
      this.ParagraphAfter === other.ParagraphAfter &&
      this.indentLevel === other.indentLevel &&
      this.FixedLineSpacing === other.FixedLineSpacing &&
      this.IsEqualMarkerProperty(this.MarkerProperty, other.MarkerProperty) &&
      this.DefaultRunProperty.Equals(other.DefaultRunProperty)
    )
  }

  Clone(): ParagraphProperty {
    const copy = new ParagraphProperty()
    this.CopyInner(this, copy)
    return copy
  }

  SetParagraphProperty(other: ParagraphProperty) {
    this.CopyInner(other, this)
  }

  CopyInner(source: ParagraphProperty, target: ParagraphProperty) {
    target.LineSpacing = source.LineSpacing
    target.ParagraphAfter = source.ParagraphAfter
    target.ParagraphBefore = source.ParagraphBefore
    target.TextAlignment = source.TextAlignment
    target.DefaultRunProperty = source.DefaultRunProperty.Clone()
    target.MarkerProperty = source.MarkerProperty?.Clone() ?? null
    target.Indent = source.Indent
    target.MarginLeft = source.MarginLeft
    target.IndentLevel = source.IndentLevel
    target.FixedLineSpacing = source.FixedLineSpacing
  }

  IsEqualMarkerProperty(first?: MarkerProperty | null, second?: MarkerProperty | null): boolean {
    return first && second ? first.Equals(second) : !first && !second
  }
}
