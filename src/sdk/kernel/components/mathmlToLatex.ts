/** Elements whose content is written as it stands. */
function textOf(node: Element): string {
  const text = node.textContent ?? ''
  // An underscore in a name has to come out with a backslash, or LaTeX would take it for a
  // subscript.
  return node.localName === 'mtext' ? `\\text{${text}}` : text.replace(/([#$%&_{}])/g, '\\$1')
}

function groupOf(node: Element | undefined): string {
  // A missing child still gives an empty group, so that \frac and the like keep their number of
  // arguments.
  return node ? `{${latexOf(node)}}` : '{}'
}

const childrenOf = (node: Element) => [...node.children].map(latexOf).join(' ')

const writers: Record<string, (node: Element) => string> = {
  mfrac: ({ children: [top, bottom] }) => `\\frac${groupOf(top)}${groupOf(bottom)}`,
  msup: ({ children: [base, top] }) => `${groupOf(base)}^${groupOf(top)}`,
  msub: ({ children: [base, bottom] }) => `${groupOf(base)}_${groupOf(bottom)}`,
  msubsup: ({ children: [base, bottom, top] }) => `${groupOf(base)}_${groupOf(bottom)}^${groupOf(top)}`,
  mover: ({ children: [base, over] }) => `\\overset${groupOf(over)}${groupOf(base)}`,
  munder: ({ children: [base, under] }) => `\\underset${groupOf(under)}${groupOf(base)}`,
  msqrt: (node) => `\\sqrt{${childrenOf(node)}}`,
  mroot: ({ children: [base, degree] }) => `\\sqrt[${degree ? latexOf(degree) : ''}]${groupOf(base)}`,
  mfenced: (node) => `\\left(${[...node.children].map(latexOf).join(', ')}\\right)`,
}

function latexOf(node: Element): string {
  // Elements without a writer, such as mrow, pass on their children's LaTeX, or their own text
  // once they have no child elements.
  return writers[node.localName]?.(node) ?? (node.children.length > 0 ? childrenOf(node) : textOf(node))
}

/** One text for each row of a formula that is a table, else one for all. */
export function mathmlToLatex(mathML: string, color?: string): string[] {
  const root = new DOMParser().parseFromString(mathML, 'text/html').body
  // Only rows of an outermost table count; a table inside a cell stays within its row's line.
  const rows = root.querySelectorAll('math > mtable > mtr, math > mrow > mtable > mtr')
  const lines = rows.length > 0 ? [...rows] : [root]
  // With the colour red, a half becomes \color{red}{\frac{1}{2}}. An empty line stays empty, which
  // StaticMathFormula checks for.
  return lines.map(latexOf).map((line) => (color && line ? `\\color{${color}}{${line}}` : line))
}
