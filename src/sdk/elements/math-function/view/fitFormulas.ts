/** Plots are laid out for this width, and scaled to that of the element. */
export const plotWidth = 720

/** Narrower formulas don't make the plot larger. */
const leastFormulaWidth = 192

/** Left and right of the formulas together. */
const formulaMargins = 48

/** How the width is shared between the plot, a square, and the list of formulas, the widest of which is this wide. */
export function fitFormulas(widest: number): { plotSize: number; formulaScale: number } {
  const width = Math.max(widest, leastFormulaWidth)
  const room = width === leastFormulaWidth ? width : width / 0.71864
  const plotSize = (624 * plotWidth) / (672 + room)
  return { plotSize, formulaScale: (plotWidth - plotSize - formulaMargins) / width }
}
