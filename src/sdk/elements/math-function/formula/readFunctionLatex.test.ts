import { expect, test } from 'vitest'
import { toEvaluableExpression, toStoredFunctionString } from './functionStrings'
import { plotExpression } from './plotExpression'
import { readFunctionLatex } from './readFunctionLatex'

const { PI, E, sin, cos, log } = Math

/** Typed formula, its value at 2, and how it is stored. */
for (const [latex, valueAt2, stored] of [
  ['x+1', 3, 'x+1'],
  ['x^2', 4, 'x^2'],
  ['x^{-1}', 0.5, 'x^(-1)'],
  ['2^x', 4, '2^x'],
  ['-x^2', -4, '-x^2'],
  ['2x', 4, '2*x'],
  ['\\pi x', 2 * PI, 'pi*x'],
  ['xe^x', 2 * E * E, 'x*e^x'],
  ['2x\\times3', 12, '2*x*3'],
  ['x\\cdot x\\div4', 1, 'x*x/4'],
  ['x\\left(x+1\\right)', 6, 'x*(x+1)'],
  ['\\frac{1}{x}', 0.5, '1/x'],
  ['\\frac{x+1}{x}x', 3, '(x+1)/x*x'],
  ['\\frac{1}x+1', 1.5, '1/x+1'],
  ['\\sin\\left(x\\right)', sin(2), 'sin(x)'],
  ['\\sin 2x', sin(4), 'sin(2*x)'],
  ['\\sin x\\cos x', sin(2) * cos(2), 'sin(x)*cos(x)'],
  ['x\\arcsin(x/4)', 2 * Math.asin(0.5), 'x*arcsin(x/4)'],
  ['\\log_2x', 1, 'log(x,2)'],
  ['\\log_{10}\\left(x+8\\right)', 1, 'log(x+8,10)'],
  ['\\ln\\left(x\\right)', log(2), 'ln(x)'],
  ['\\lg x', Math.log10(2), 'log(x,10)'],
  ['\\log (x+8)', 1, 'log(x+8,10)'],
  ['\\sin^2x+1', sin(2) ** 2 + 1, 'sin(x)^2+1'],
  ['\\left|\\left|x\\right|-5\\right|', 3, 'abs(abs(x)-5)'],
  ['\\operatorname{abs}\\left(x-5\\right)', 3, 'abs(x-5)'],
  ['\\left|x-5\\right|+1', 4, 'abs(x-5)+1'],
  ['\\sqrt{x+2}', 2, 'sqrt(x+2)'],
  ['\\sqrt[3]{x+6}+\\sin(x)', 2 + sin(2), 'root((3),x+6)+sin(x)'],
] as const)
  test(`a function is read from ${latex}`, () => {
    const { mathString, isVaild } = readFunctionLatex(latex)
    expect(isVaild).toBe(true)
    expect(plotExpression(mathString)(2)).toBeCloseTo(valueAt2)
    expect(toStoredFunctionString(mathString)).toBe(stored)
    expect(plotExpression(toEvaluableExpression(stored))(2)).toBeCloseTo(valueAt2)
  })

// prettier-ignore
for (const latex of [
  '', ' ', 'y', 'x+', '--x', 'x2', '(x+1)2', 'x\\ 2', '2\\ 3', 'x=1', 'x+1)', '(x', '|x', '\\frac{1}{}',
  '\\log_{x}(2)', '\\sin^{-1}x', '\\alpha', 'π', '\\operatorname{compile}(x)',
])
  test(`"${latex}" is no function`, () => {
    expect(readFunctionLatex(latex)).toEqual({ latex, mathString: '', isVaild: false })
  })

test('of an expression in a file only arithmetic is run', () => {
  for (const text of [
    'import("x")',
    'f(x)=x',
    'x=2',
    'x.constructor',
    'eval("1")',
    'abs["constructor"]',
    '[1,2]',
    'x;2',
  ])
    expect(() => plotExpression(text), text).toThrow()
})

test('stored expressions are evaluated as they were meant', () => {
  expect(toEvaluableExpression('|x|+ln(x)+arcsin(x)')).toBe('abs(x)+log(x)+asin(x)')
  expect(toEvaluableExpression('root(3,root((2),x+1))-1')).toBe('pow(pow(x+1,1/(2)),1/(3))-1')
  expect(plotExpression('pow(x,1/(3))')(-8)).toBe(-2)
  expect(plotExpression('sqrt(x)')(-1)).toBeNaN()
})
