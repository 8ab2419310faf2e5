import { FormulaLatexWriter } from './latex/FormulaLatexWriter'

/** The lines of a stored formula as LaTeX, each in the colour when there is one. */
export function mathmlToLatex(mathML: string, color?: string): string[] {
  return FormulaLatexWriter.convertLines(mathML).map((latex) => (color ? `\\color{${color}}{${latex}}` : latex))
}
