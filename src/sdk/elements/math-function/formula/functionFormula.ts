import { FormulaLatexWriter } from '../../formula/latex/FormulaLatexWriter'
import { branch, leaf, readMathML, writeMathML, type MathmlNode } from '../../formula/mathml/MathmlNode'
import { atom, writeStoredMathML } from '../../formula/mathml/storedMathML'

/* Function plots store their formulas for display in a form of their own, which other programs read too. */

const functionNames = new Set(['cos', 'sin', 'tan', 'cot', 'sec', 'csc', 'arcsin', 'arccos', 'log', 'lg'])

/** Operators that are written in a symbol font. */
const symbolFont = new Map([
  ['π', '\uF070'],
  ['∗', '\uF0B4'],
])

/** TeX's own mark between a function and its argument. */
const functionApplication = '\u2061'

/** From a formula as the typesetter's stored form has it. */
export function toStoredFunctionMathml(mathML: string): string {
  const [{ children }] = readMathML(mathML)
  const [row] = children
  return writeStoredMathML(toStoredRow(row.children))
}

/** As LaTeX, to be shown or edited. */
export function functionFormulaToLatex(storedMathML: string): string {
  const formula = readMathML(storedMathML).map(prepareFunctionMathml).map(writeMathML).join('')
  // LaTeX has no command for it, and the letters alone would be variables.
  return FormulaLatexWriter.convert(formula)
    .trim()
    .replace(/\babs\b/g, '\\operatorname{abs}')
}

function toStoredRow(row: MathmlNode[]): MathmlNode[] {
  const stored: MathmlNode[] = []
  const rest = row.filter((node) => textOf(node) !== functionApplication)
  for (let node = rest.shift(); node; node = rest.shift()) {
    const [name, base] = node.children
    if (node.name !== 'msub' || textOf(name) !== 'log') stored.push(toStoredNode(node))
    else stored.push(...markLogBase(base, rest.splice(0, argumentLength(rest))))
  }
  return stored
}

/** A logarithm is stored as its name, and an element with the base and the argument. */
function markLogBase(base: MathmlNode, argument: MathmlNode[]): MathmlNode[] {
  return [letters('log'), branch('mLog', [toStoredRow(partsOf(base)), toStoredRow(argument)].map(asOne))]
}

function toStoredNode(node: MathmlNode): MathmlNode {
  const text = textOf(node)
  const symbol = symbolFont.get(text)
  if (symbol && (node.name === 'mi' || node.name === 'mo')) return leaf('mo', symbol)
  if (node.name === 'mi' && functionNames.has(text)) return letters(text)
  const isRow = node.name === 'mrow' || node.name === 'msqrt'
  const children = isRow ? toStoredRow(node.children) : node.children.map(toStoredNode)
  return { ...node, attributes: {}, children }
}

/** The argument of a logarithm is what is in parentheses, or reaches to the next operator. */
function argumentLength(row: MathmlNode[]): number {
  if (textOf(row[0]) !== '(') {
    const end = row.findIndex((node) => /^[-+*/÷×∗−]$/.test(textOf(node)))
    return end < 0 ? row.length : end
  }
  let depth = 0
  const end = row.findIndex((node) => {
    if (textOf(node) === '(') depth++
    if (textOf(node) === ')') depth--
    return depth === 0
  })
  return end < 0 ? row.length : end + 1
}

const partsOf = (node: MathmlNode) => (node.name === 'mrow' ? node.children : [node])
const asOne = (nodes: MathmlNode[]) => (nodes.length === 1 ? nodes[0] : branch('mrow', nodes))

const letters = (name: string) => branch('mi', [...name].map(atom))

function textOf({ value, children }: MathmlNode): string {
  return value + children.map(textOf).join('')
}

/** Older plots write fences for absolute values, and logarithms in several ways. */
function prepareFunctionMathml(node: MathmlNode): MathmlNode {
  const children = node.children.map(prepareFunctionMathml)
  if (node.name === 'mfenced') return branch('mrow', [leaf('mo', '|'), ...children, leaf('mo', '|')])
  if (node.name.toLowerCase() !== 'mlog') return { ...node, children }
  const [base, ...argument] = children
  return branch('mLog', [base, asOne(argument)])
}
