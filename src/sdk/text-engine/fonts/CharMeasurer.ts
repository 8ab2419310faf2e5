/** Measures text in a CSS font. Tests give one of their own, as widths differ from machine to machine. */
export interface CharMeasurer {
  readonly minimumFontSize: number
  measure(font: string, text: string): { width: number; ascent?: number; right?: number }
}
