import { expect, test } from 'vitest'
import { mathFunctionRatio, calcMathDrawHeight } from './fitFormulas'

for (const [widest, plotSize, scale] of [
  [0, 520, 0.79167],
  [192, 520, 0.79167],
  [193, 477.67, 1.00689],
  [300, 412.39, 0.86537],
] as const)
  test(`formulas ${widest} px wide leave ${plotSize} px for the plot`, () => {
    expect(calcMathDrawHeight(widest)).toBeCloseTo(plotSize, 2)
    expect(mathFunctionRatio(calcMathDrawHeight(widest))).toBeCloseTo(scale, 4)
  })
