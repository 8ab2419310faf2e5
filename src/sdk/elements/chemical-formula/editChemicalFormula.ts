import { recordStep } from '../../editing/history/recordStep'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { colorBrushCreator } from '../../model/brushes'
import type { FormulaLine } from '../formula/FormulaLine'
import type { ChemicalFormulaModel } from './ChemicalFormulaModel'

export interface ChemicalFormulaEdit {
  /** Of the element's model. */
  id: string
  /** Only the first line counts. */
  formulas: (string | FormulaLine)[]
  formulaColor: string
}

/** Puts what the host's editor made of a formula in its place. A formula that can't be typeset changes nothing. */
export async function editChemicalFormula({ id, formulas: [latex], formulaColor }: ChemicalFormulaEdit) {
  const { chemicalLatexToMathML } = await import('./chemicalLatexToMathML')
  const edited = {
    mathML: chemicalLatexToMathML(latex),
    latex,
    foreground: colorBrushCreator(formulaColor),
    isFromEdit: true,
  }
  recordStep(() => void serviceAccessor.modelService.getModelSync<ChemicalFormulaModel>(id)?.data.merge(edited))
}
