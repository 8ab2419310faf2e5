import type { FormulaLine } from './FormulaLine'
import { colorGroups } from './mathml/colorGroups'
import { branch, leaf, type MathmlNode } from './mathml/MathmlNode'
import {
  atom,
  toStoredForm,
  withBraceFence,
  writeStoredMathML,
  xmlDeclaration,
  type StoredForms,
} from './mathml/storedMathML'
import { prepareFormulaTex } from './typesetting/prepareTex'
import { typesetMathML } from './typesetting/typesetter'

const forms: StoredForms = {
  mn: storeNumeral,
  // Other equals signs don't grow with the texts over and under them.
  mo: ({ value, attributes }) => leaf('mo', value === '=' && attributes.stretchy ? '₌' : value),
  braced: (row) => row,
}
const onlyLineForms: StoredForms = { ...forms, braced: withBraceFence }

/** Each further digit goes into a row with all digits before it. */
function storeNumeral({ value }: MathmlNode): MathmlNode {
  const rows = [...value].reduce<MathmlNode[]>(
    (before, digit) => [branch('mrow', [...before, branch('mn', [atom(digit)])])],
    [],
  )
  return rows[0] ?? branch('mrow', [])
}

/** The stored form of a formula. Throws when a line is no LaTeX. */
export function latexLinesToMathML(lines: readonly FormulaLine[]): string {
  if (lines.length === 0) return xmlDeclaration
  const store = ({ value }: FormulaLine) =>
    typesetMathML(prepareFormulaTex(value)).map((node) =>
      colorGroups(toStoredForm(node, lines.length === 1 ? onlyLineForms : forms)),
    )
  if (lines.length === 1) return writeStoredMathML(store(lines[0]))
  const rows = lines.map(store).map((line) => {
    const content = line.length > 0 ? line : [branch('mrow', [])]
    return branch('mtr', [branch('mtd', content)])
  })
  return writeStoredMathML([branch('mtable', rows)])
}
