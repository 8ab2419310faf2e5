import { uuid } from '../../../kernel/utils/uuid'
import { functionPlotConstants, mergeLineColors } from '../functionPlotConstants'
import type { MathFunctionItem } from '../MathFunctionItem'

type Formula = Pick<MathFunctionItem, 'latex' | 'mathString'>

/** What the editor offers to begin with. */
export const presetMathFuncConfig = [
  { icon: 'img_linear', text: 'linear', latex: 'x+1', mathString: 'x+1' },
  { icon: 'img_quadratic', text: 'quadratic', latex: 'x^2', mathString: 'x^2' },
  { icon: 'img_power', text: 'power', latex: 'x^{-1}', mathString: 'x^(-1)' },
  { icon: 'img_exponent', text: 'exponent', latex: '2^x', mathString: '2^x' },
  { icon: 'img_logarithm', text: 'logarithm', latex: '\\log_2x', mathString: 'log(x,2)' },
  { icon: 'ic_trigono', text: 'trigon', latex: '\\sin(x)', mathString: 'sin(x)' },
] as const

export const isEmpty = ({ latex }: MathFunctionItem) => latex.trim() === ''

/** Keeps a list from being inserted. A list without functions is fine. */
export const hasInvaildMathFunction = (functions: readonly MathFunctionItem[]) =>
  functions.some((one) => !one.isVaild || isEmpty(one))

/** In the first colour that is free. A full list stays as it is. */
export function withNewFunction(functions: MathFunctionItem[], formula?: Formula): MathFunctionItem[] {
  if (functions.length >= functionPlotConstants.maxNum) return functions
  const lineColor = mergeLineColors(functions.map((one) => one.lineColor))[functions.length]
  return [...functions, { ...generateFormulaData(lineColor), ...(formula && pickFormula(formula)) }]
}

/** An empty function. */
function generateFormulaData(lineColor: string): MathFunctionItem {
  return { latex: '', mathString: '', isVaild: true, lineColor, id: uuid(), functionType: 'Normal' }
}

/** The formula goes into an empty function, the selected one first, else into a new one. */
export function withPreset(functions: MathFunctionItem[], formula: Formula, selectedId?: string): MathFunctionItem[] {
  const empty = functions.filter(isEmpty)
  const target = empty.find(({ id }) => id === selectedId) ?? empty[0]
  return target
    ? withChanged(functions, target.id, { ...pickFormula(formula), isVaild: true })
    : withNewFunction(functions, formula)
}

export const withChanged = (functions: MathFunctionItem[], id: string, change: Partial<MathFunctionItem>) =>
  functions.map((one) => (one.id === id ? { ...one, ...change } : one))

const pickFormula = ({ latex, mathString }: Formula): Formula => ({ latex, mathString })
