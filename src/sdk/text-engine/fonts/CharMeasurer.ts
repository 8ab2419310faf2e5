/** Measures text in a CSS font. Tests give one of their own, as widths differ from machine to machine. */
export interface CharMeasurer {
  readonly minimumFontSize: number
  measure(font: string, text: string): { width: number; ascent?: number; right?: number }
  /** Where the chars of a text stand that is drawn as one piece. Unknown while the page isn't shown. */
  place?(font: string, chars: readonly string[]): readonly CharPlace[] | undefined
}

/** Px from the start of the text. What combines with the char before it has no length of its own. */
export interface CharPlace {
  start: number
  length: number
  isRightToLeft: boolean
}
