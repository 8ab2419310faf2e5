import type { FormulaLine } from '../formula/FormulaLine'
import { branch, leaf, type MathmlNode } from '../formula/mathml/MathmlNode'
import { atom, toStoredForm, withBraceFence, writeStoredMathML, type StoredForms } from '../formula/mathml/storedMathML'
import { prepareChemicalTex } from '../formula/typesetting/prepareTex'
import { typesetMathML } from '../formula/typesetting/typesetter'
import { isArrowGlyph, arrowsToOverset } from './reactionArrows'

const forms: StoredForms = {
  mn: ({ value }) => branch('mn', [...value].map(atom)),
  mo: (operator) => (operator.value === '↑' || operator.value === '↓' ? leaf('mtext', operator.value) : operator),
  braced: withBraceFence,
}

/** The stored form of a chemical formula, which has one line. Throws when it is no LaTeX. */
export function chemicalLatexToMathML(formula: string | FormulaLine): string {
  const latex = typeof formula === 'string' ? formula : formula.value
  // To the typesetter `\color` reaches to the end of the reaction, so a coloured substance needs another command.
  const colored = latex.replace(/\\color(?=\{[^{}]*\}\s*\{)/g, '\\textcolor')
  const line = arrowsToOverset(colored.replaceAll('&nbsp;', '\\ '))
  const content = typesetMathML(prepareChemicalTex(line))
  return writeStoredMathML(content.map((node) => withoutDefaults(toStoredForm(withOperatorArrows(node), forms))))
}

/** The typesetter takes the signs of some arrows for letters. */
function withOperatorArrows(node: MathmlNode): MathmlNode {
  if (isArrowGlyph(node.value)) return leaf('mo', node.value)
  return { ...node, children: node.children.map(withOperatorArrows) }
}

function withoutDefaults(node: MathmlNode): MathmlNode {
  const { stretchy, 'data-mjx-texclass': texClass, ...attributes } = node.attributes
  if (stretchy === 'true') attributes.stretchy = stretchy
  if (texClass && texClass !== 'ORD') attributes['data-mjx-texclass'] = texClass
  return { ...node, attributes, children: node.children.map(withoutDefaults) }
}
