import type { MathFunctionItem } from '../MathFunctionItem'
import { toEvaluableExpression, toStoredFunctionString } from './functionStrings'
import { LatexExpressionParser } from './LatexExpressionParser'
import { plotExpression } from './plotExpression'

/** What becomes of a function when this is typed as its formula. */
export function readFunctionLatex(typed: string): Pick<MathFunctionItem, 'latex' | 'mathString' | 'isVaild'> {
  const latex = typed.replace(/\\(?:left|right)(?![a-zA-Z])\s*/g, '')
  try {
    const tree = new LatexExpressionParser(latex).parse()
    // Products are written out: "x(x+1)" would read back as a call of x.
    const expression = tree.toString({ implicit: 'show' })
    const mathString = toEvaluableExpression(toStoredFunctionString(expression))
    plotExpression(mathString)(2)
    return { latex, mathString, isVaild: true }
  } catch {
    // Half a formula is no fault: the field shows whether it can be read.
    return { latex, mathString: '', isVaild: false }
  }
}
