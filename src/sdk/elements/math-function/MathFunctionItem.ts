/** A function of x as the editor, the plot and the records exchange it. */
export interface MathFunctionItem {
  /** What the plot evaluates. Empty while the formula is empty or can't be read. */
  mathString: string
  /** As it was typed, without "y =". */
  latex: string
  isVaild: boolean
  /** Of the curve and the formula. */
  lineColor: string
  id: string
  functionType: string
}
