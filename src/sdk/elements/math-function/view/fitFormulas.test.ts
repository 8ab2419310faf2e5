import { expect, test } from 'vitest'
import { formulaScaleBeside, plotSizeBeside } from './fitFormulas'

for (const [widest, plotSize, scale] of [
  [0, 520, 0.79167],
  [192, 520, 0.79167],
  [193, 477.67, 1.00689],
  [300, 412.39, 0.86537],
] as const)
  test(`formulas ${widest} px wide leave ${plotSize} px for the plot`, () => {
    expect(plotSizeBeside(widest)).toBeCloseTo(plotSize, 2)
    expect(formulaScaleBeside(plotSizeBeside(widest))).toBeCloseTo(scale, 4)
  })
