import { drawableLatex } from '../latex/drawableLatex'
import { mathmlToLatex } from '../mathmlToLatex'
import { typesetPicture } from './typesetter'

export interface FormulaLook {
  /** Letters stand upright in chemistry. */
  isUpright?: boolean
  /** Beside the lines; and over, under and between them. */
  sideSpace?: number
  lineSpace?: number
}

/** Where the lines of a formula lie. All lengths are in thousandths of the font size. */
export interface FormulaLayout {
  width: number
  height: number
  lines: { x: number; baseline: number; markup: string }[]
  /** As the formula reads, line by line. */
  latex: string[]
}

/** Low letters take as much room as high ones. */
const leastAscent = 850
const leastDescent = 350

/** Nothing when there is nothing to show, or the formula can't be read. */
export function layOutFormula(mathML: string, look: FormulaLook = {}): FormulaLayout | undefined {
  try {
    const lines = mathmlToLatex(mathML)
    return lines.some((latex) => latex.trim()) ? layOutLines(lines, look) : undefined
  } catch {
    // Formulas come from many programs. Views say which ones they can't show.
    return undefined
  }
}

function layOutLines(latex: string[], { isUpright, sideSpace = 0, lineSpace = 0 }: FormulaLook): FormulaLayout {
  const pictures = latex.map(drawableLatex).map((line) => typesetPicture(isUpright ? `\\mathrm{${line}}` : line))
  let height = lineSpace
  const lines = pictures.map(({ markup, ascent, descent }) => {
    const baseline = height + Math.max(ascent, leastAscent)
    height = baseline + Math.max(descent, leastDescent) + lineSpace
    return { x: sideSpace, baseline, markup }
  })
  const width = Math.max(...pictures.map((picture) => picture.width)) + 2 * sideSpace
  return { width, height, lines, latex }
}
