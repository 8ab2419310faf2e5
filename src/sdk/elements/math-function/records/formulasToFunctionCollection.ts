import { colorBrushCreator } from '../../../model/brushes'
import { toStoredFunctionMathml } from '../formula/functionFormula'
import { toStoredFunctionString } from '../formula/functionStrings'
import type { MathFunctionItem } from '../MathFunctionItem'
import type { MathExpression, NormalFuncSaveInfo } from './funcViewerRecords'

/** Each function is stored twice, joined by its id: as what the plot evaluates and as the formula to show. */
export interface FunctionCollections {
  functionCollection: NormalFuncSaveInfo[]
  mathExpression: MathExpression[]
}

/** Rejects when a formula can't be stored. */
export async function formulasToFunctionCollection(items: readonly MathFunctionItem[]): Promise<FunctionCollections> {
  const { chemicalLatexToMathML } = await import('../../chemical-formula/chemicalLatexToMathML')
  return {
    functionCollection: items.map(({ mathString, lineColor, functionType, id }) => ({
      _type: 'NormalFuncSaveInfo',
      funcBrush: colorBrushCreator(lineColor),
      functionString: toStoredFunctionString(mathString),
      functionType,
      ID: id,
    })),
    mathExpression: items.map(({ latex, id }) => ({
      _type: 'MathExpression',
      ID: id,
      mathText: toStoredFunctionMathml(chemicalLatexToMathML(latex)),
    })),
  }
}
