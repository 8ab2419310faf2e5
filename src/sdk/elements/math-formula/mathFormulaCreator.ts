/*
 * Turns a request with LaTeX lines into the save record of a formula element. The converter is
 * imported when a record is first made, which is why the creator is asynchronous.
 */
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { colorBrushCreator } from '../../model/brushes'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import type { FormulaLine } from '../formula/FormulaLine'
import { offSlide } from '../formula/offSlide'
import { defaultFormulaColor } from './MathFormulaModel'

export interface LatexFormulaRequest extends SaveRecord {
  latexFormula: { formulas: FormulaLine[]; formulaColor?: string }
}

export async function mathFormulaCreator(request: LatexFormulaRequest): Promise<SaveRecord> {
  const { formulas, formulaColor } = request.latexFormula
  const { latexLinesToMathML } = await import('../formula/latexLinesToMathML')
  // The order matters: offSlide and the fields after it override what was derived from the
  // request. An empty colour also falls back to the default.
  return {
    ...ElementSaveInfoCreator(request),
    ...offSlide,
    mathML: latexLinesToMathML(formulas),
    latex: formulas.map(({ value }) => value),
    foreground: colorBrushCreator(formulaColor || defaultFormulaColor),
    _type: 'MathFormula',
  }
}
