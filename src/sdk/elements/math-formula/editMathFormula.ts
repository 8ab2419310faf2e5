import { recordStep } from '../../editing/history/recordStep'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { colorBrushCreator } from '../../model/brushes'
import type { FormulaLine } from '../formula/FormulaLine'
import type { MathFormulaModel } from './MathFormulaModel'

export interface MathFormulaEdit {
  /** Of the element's model. */
  id: string
  data: FormulaLine[]
  formulaColor: string
}

/** Puts what the host's editor made of a formula in its place. A formula that can't be typeset changes nothing. */
export async function editMathFormula({ id, data: lines, formulaColor }: MathFormulaEdit) {
  const { latexLinesToMathML } = await import('../formula/latexLinesToMathML')
  const edited = {
    mathML: latexLinesToMathML(lines),
    latex: lines.map(({ value }) => value),
    foreground: colorBrushCreator(formulaColor),
    isFromEdit: true,
  }
  recordStep(() => void serviceAccessor.modelService.getModelSync<MathFormulaModel>(id)?.data.merge(edited))
}
