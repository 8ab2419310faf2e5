/*
 * Measures one synchronous React render of fifty formulas into a real page, layout included. A
 * single formula is drawn first and awaited, then the timed render replaces it and has to show all
 * the others at once. The figure is reported against the length of a frame and must stay below 200
 * ms.
 */
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { expect, test } from 'vitest'
import { report } from '../../../../tools/benchmark'
import { ElementWrapper } from '../../core/element-view/ElementWrapper'
import { containerHOC as ElementContainer } from '../../kernel/container/containerHOC'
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
  const [first, ...ids] = await Promise.all(
    Array.from({ length: FORMULAS + 1 }, (_, index) => add(`${index}+${parts[index % parts.length]}`)),
  )
  const page = document.body.appendChild(document.createElement('div'))
  const root = createRoot(page)
  // flushSync commits before draw returns, so a count taken right after it belongs to this render.
  const draw = (shown: string[]) =>
    flushSync(() => root.render(shown.map((id) => <ElementContainer key={id} id={id} innerHOC={ElementWrapper} />)))
  const drawn = () => page.querySelectorAll('.orvu-formula').length
  // The libraries come with the first formula.
  draw([first])
  await expect.poll(drawn).toBe(1)

  const start = performance.now()
  draw(ids)
  // Checked without polling: a formula that still waited for something would fail the test instead
  // of making the figure look shorter.
  expect(drawn()).toBe(FORMULAS)
  // Reading the size forces layout, which puts its cost inside the figure.
  expect(page.getBoundingClientRect().width).toBeGreaterThan(0)
  const figure = performance.now() - start
  root.unmount()
  page.remove()
  report(context, { name: `${FORMULAS} formulas`, figure, floor: 1000 / 60, unit: 'ms' })
  expect(figure).toBeLessThan(200)
})
