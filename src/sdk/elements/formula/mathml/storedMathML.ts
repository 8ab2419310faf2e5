import { inAlphabet } from '../latex/letterAlphabets'
import { branch, leaf, writeMathML, type MathmlNode } from './MathmlNode'

/* Formulas are stored as MathML in a form of its own, in which texts stand in atoms. */

/** All there is of a formula without lines. */
export const xmlDeclaration = '<?xml version="1.0" encoding="utf-8"?>'

export function writeStoredMathML(content: MathmlNode[]): string {
  const formula = branch('math', [branch('mrow', content)], { xmlns: 'http://www.w3.org/1998/Math/MathML' })
  return xmlDeclaration + writeMathML(formula)
}

export const atom = (text: string) => leaf('matom', text)
const withAtom = (name: string, text: string) => branch(name, [atom(text)])

type Form = (node: MathmlNode) => MathmlNode

/** Numerals and operators are stored otherwise in mathematics than in chemistry. */
export interface StoredForms {
  mn: Form
  mo: Form
  /** What `\left\{ … \right.` holds, with the two signs. */
  braced: Form
}

/** Brings what the typesetter made into the stored form. */
export function toStoredForm(node: MathmlNode, forms: StoredForms): MathmlNode {
  const { name, value, children } = node
  if (['∃', '∀', '\\parallelAndEqual'].includes(value)) return leaf('mo', value)
  if (name === 'mtext' || value === '∵' || value === '∴') return withAtom('mtext', value)
  if (name === 'mi') return withAtom('mi', inAlphabet(value, node.attributes.mathvariant))
  if (name === 'mn' || name === 'mo') return forms[name](node)
  const stored = { ...node, children: children.map((child) => toStoredForm(child, forms)) }
  return isBraced(node) ? forms.braced(stored) : stored
}

/** Signs that grow with what is between them are marked. */
function isBraced({ children }: MathmlNode): boolean {
  const [open] = children
  const close = children[children.length - 1]
  const has = (sign: MathmlNode | undefined, side: string, value: string) =>
    sign?.attributes['data-mjx-texclass'] === side && sign.value === value
  return has(open, 'OPEN', '{') && has(close, 'CLOSE', '')
}

export function withBraceFence(row: MathmlNode): MathmlNode {
  const fence = branch('mfenced', [branch('mrow', row.children.slice(1, -1))], { open: '{' })
  return { ...row, children: [fence] }
}
