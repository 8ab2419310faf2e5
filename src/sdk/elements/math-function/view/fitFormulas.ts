/** Plots are laid out for this width, and scaled to that of the element. */
export const plotWidth = 720

/** Narrower formulas don't make the plot larger. */
const leastFormulaWidth = 192

/** What each pixel of wider formulas takes from the plot. */
const formulaShare = 0.71864

/** Left and right of the formulas together. */
const formulaMargins = 48

/** The side of the plot, a square, beside formulas of which the widest is this wide. */
export function calcMathDrawHeight(widest: number): number {
  const room = widest > leastFormulaWidth ? widest / formulaShare : leastFormulaWidth
  return (624 * plotWidth) / (672 + room)
}

/** Lets the formulas for which a plot got its size fill the rest of the width. */
export function mathFunctionRatio(plotSize: number): number {
  const room = (624 * plotWidth) / plotSize - 672
  return (plotWidth - plotSize - formulaMargins) / Math.max(room * formulaShare, leastFormulaWidth)
}
