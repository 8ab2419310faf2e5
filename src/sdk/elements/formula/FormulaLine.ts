/** A line of a formula as hosts exchange it. A formula is a list of these. */
export interface FormulaLine {
  /** LaTeX. */
  value: string
}
