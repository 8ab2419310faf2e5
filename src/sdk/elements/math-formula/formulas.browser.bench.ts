/*
 * Times fifty formulas until they are drawn. The creator builds a record for each one, a test
 * kernel in play mode stores it, and the ids then go to the cost helper. One extra formula is
 * drawn beforehand, outside the reported figure.
 */
import { test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { drawingCost } from '../../testing/drawingCost'
import { testKernel } from '../../testing/testKernel'
import { MathFormulaComponent } from './MathFormulaComponent'
import { mathFormulaCreator } from './mathFormulaCreator'

const FORMULAS = 50
const parts = [
  '\\frac{-b\\pm\\sqrt{b^2-4ac}}{2a}',
  '\\sum_{i=1}^{n}i^2',
  '\\angle A=90^\\circ',
  '\\sqrt[3]{x}+\\log_{2}x',
]

test(`${FORMULAS} formulas on a slide`, async (context) => {
  const kernel = testKernel({ components: [MathFormulaComponent], config: { editMode: 'play' } })
  const add = async (value: string) => {
    const record = await mathFormulaCreator({ latexFormula: { formulas: [{ value }] } })
    return kernel.addElement({ ...record, x: 0, y: 0, width: 300, height: 100 }).id
  }
  // Index 0 becomes the warm-up, which leaves exactly 50 ids. The index in front keeps the texts
  // distinct although the four parts repeat.
  const [first, ...ids] = await Promise.all(
    Array.from({ length: FORMULAS + 1 }, (_, index) => add(`${index}+${parts[index % parts.length]}`)),
  )
  // The libraries come with the first formula.
  await drawingCost([first])
  report(context, { name: `${FORMULAS} formulas, until they are drawn`, ...(await drawingCost(ids)), unit: 'ms' })
})
