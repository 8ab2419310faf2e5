import { expect, test } from 'vitest'
import { chemicalLatexToMathML } from '../../chemical-formula/chemicalLatexToMathML'
import { functionFormulaToLatex, toStoredFunctionMathml } from './functionFormula'
import { readFunctionLatex } from './readFunctionLatex'

const store = (latex: string) => toStoredFunctionMathml(chemicalLatexToMathML(latex))

for (const latex of [
  'x^{-1}+2x',
  '\\frac{x+1}{2x}\\times x\\div 12.5',
  '\\sin(2x)\\cos x+\\sin x',
  '\\log_{2}(x+1)-\\log_{10}x',
  '2\\log_{2}x+1',
  '\\ln(\\pi x)',
  '|x-e^{x}|',
  '\\operatorname{abs}(x-5)',
  '\\sin^{2}x+\\lg x-\\log x',
  '\\sqrt[3]{x}+\\sqrt{x}',
  '\\arcsin(x)',
])
  test(`${latex} is the same function when it comes out of the file`, () => {
    const shown = functionFormulaToLatex(store(latex))
    const { mathString, isVaild } = readFunctionLatex(shown)
    expect(isVaild, shown).toBe(true)
    expect(mathString).toBe(readFunctionLatex(latex).mathString)
  })

test('other programs find logarithms and π in the form they know', () => {
  const letters = (name: string) => `<mi>${[...name].map((letter) => `<matom>${letter}</matom>`).join('')}</mi>`
  const x = '<mi><matom>x</matom></mi>'
  const two = '<mn><matom>2</matom></mn>'
  const math = (content: string) =>
    `<?xml version="1.0" encoding="utf-8"?><math xmlns="http://www.w3.org/1998/Math/MathML"><mrow>${content}</mrow></math>`
  expect(store('\\log_{2}(x)')).toBe(math(`${letters('log')}<mLog>${two}<mrow><mo>(</mo>${x}<mo>)</mo></mrow></mLog>`))
  expect(store('\\pi\\sin x')).toBe(math(`<mo>\uF070</mo>${letters('sin')}${x}`))
})

test('formulas of older plots are read too', () => {
  const read = (content: string) => functionFormulaToLatex(`<math>${content}</math>`).replaceAll(' ', '')
  expect(read('<mfenced><mi>x</mi></mfenced>')).toBe('|x|')
  expect(read('<mi>log</mi><mlog><mn>2</mn><mo>(</mo><mi>x</mi><mo>)</mo></mlog>')).toBe('\\log_{2}(x)')
})
