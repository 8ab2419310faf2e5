import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { colorBrushCreator } from '../../model/brushes'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import type { FormulaLine } from '../formula/FormulaLine'
import { offSlide } from '../formula/offSlide'

export interface ChemicalFormulaRequest extends SaveRecord {
  /** Only the first line counts. */
  latexFormula: { formulas: (string | FormulaLine)[]; foreground: string }
}

export async function chemicalFormulaCreator(request: ChemicalFormulaRequest): Promise<SaveRecord> {
  const { formulas, foreground } = request.latexFormula
  const { chemicalLatexToMathML } = await import('./chemicalLatexToMathML')
  return {
    ...ElementSaveInfoCreator(request),
    ...offSlide,
    x: -9999,
    y: -9999,
    mathML: chemicalLatexToMathML(formulas[0]),
    latex: formulas[0],
    foreground: colorBrushCreator(foreground),
    _type: 'ChemicalFormula',
  }
}
