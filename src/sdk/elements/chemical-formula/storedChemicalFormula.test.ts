import { expect, test } from 'vitest'
import { mathmlToLatex } from '../formula/mathmlToLatex'
import { chemicalLatexToMathML } from './chemicalLatexToMathML'

test('a reaction is stored with the sign of its arrow, and what stands under and over it', () => {
  expect(chemicalLatexToMathML({ value: '12C\\xrightarrow[]{点}D\\uparrow' })).toContain(
    '<mrow><mn><matom>1</matom><matom>2</matom></mn><mi><matom>C</matom></mi>' +
      '<munderover><mo>\uF0AE</mo><mrow/><mi><matom>点</matom></mi></munderover>' +
      '<mi><matom>D</matom></mi><mtext>↑</mtext></mrow>',
  )
})

for (const [latex, expected = latex] of [
  ['N_{2} + 3 H_{2} \\xrightleftharpoons[O_{2}]{\\Delta} 2 N H_{3}'],
  ['A \\xlongequal{b}{\\xrightarrow[c]{d}} B', 'A \\xlongequal[b]{\\xrightarrow[c]{d}} B'],
  ['\\overset{+ 5}{N} O_{3}^{-} \\downarrow'],
  ['a&nbsp;\\infty', 'a \\text{ } \\infty'],
  ['\\color{#ff0000}{2 H_{2}} + O_{2}'],
])
  test(`${latex} comes back from the file`, () => {
    expect(mathmlToLatex(chemicalLatexToMathML(latex))).toEqual([expected])
  })

test('an arrow needs both texts', () => {
  expect(() => chemicalLatexToMathML('A\\xrightarrow{b}C_{2}')).toThrow('needs a text below and one above')
})
