import { brushColor } from '../../brushColor'
import { functionFormulaToLatex } from '../formula/functionFormula'
import { toEvaluableExpression } from '../formula/functionStrings'
import { functionPlotConstants } from '../functionPlotConstants'
import type { MathFunctionItem } from '../MathFunctionItem'
import type { MathExpression, NormalFuncSaveInfo } from '../records/funcViewerRecords'

/** Joins what is stored of each function. One without a formula is drawn all the same. */
export function displayFunctions(
  functions: readonly NormalFuncSaveInfo[],
  formulas: readonly MathExpression[],
): MathFunctionItem[] {
  return functions.map(({ ID, functionString = '', functionType, funcBrush }) => {
    const formula = formulas.find((one) => one.ID === ID)
    return {
      id: ID,
      mathString: toEvaluableExpression(functionString),
      latex: formula ? readFormula(formula) : '',
      lineColor: brushColor(funcBrush) ?? functionPlotConstants.plotLineColors[0],
      functionType,
      isVaild: true,
    }
  })
}

/** A formula that can't be read leaves its curve without a label. */
function readFormula({ mathText }: MathExpression): string {
  try {
    return functionFormulaToLatex(mathText)
  } catch {
    return ''
  }
}
