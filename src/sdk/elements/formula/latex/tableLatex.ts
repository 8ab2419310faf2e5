import type { MathmlNode } from '../mathml/MathmlNode'

/** What a table looks like beyond its cells: lists of words, of which the last one also counts for all that follow. */
const listed = (words: string | undefined) => {
  const list = words?.trim().split(/\s+/) ?? []
  return (index: number) => list[index] ?? list.at(-1)
}
const isDrawn = (line: string | undefined) => Boolean(line) && line !== 'none'

/** The lines of a formula are stored as rows of one cell each. */
export const hasOnlyLines = ({ attributes, children }: MathmlNode): boolean =>
  children.every((row) => row.children.length < 2) &&
  !isDrawn(attributes.frame) &&
  !/solid|dashed/.test(attributes.rowlines)

/** Each row is given as LaTeX, with a "&" between its cells. */
export function tableLatex({ attributes, children }: MathmlNode, rows: string[]): string {
  const { columnalign, columnlines, columnspacing, rowlines, frame } = attributes
  const isPlain = ![columnalign, columnlines, rowlines, frame].some(Boolean)
  if (isPlain) return environment('matrix', rows.join(' \\\\\n'))
  // Without a space between them, two columns are the two sides of equations.
  if (columnspacing === '0em') return environment('aligned', rows.join(' \\\\\n'))

  const [align, columnLine, rowLine] = [columnalign, columnlines, rowlines].map(listed)
  const edge = isDrawn(frame) ? '|' : ''
  const columns = Array.from({ length: Math.max(1, ...children.map((row) => row.children.length)) }, (_, index) =>
    [index > 0 && isDrawn(columnLine(index - 1)) ? '|' : '', (align(index) ?? 'center')[0]].join(''),
  )
  const lines = rows.map((row, index) => (index > 0 && isDrawn(rowLine(index - 1)) ? `\\hline ${row}` : row))
  const content = lines.join(' \\\\\n')
  const framed = edge ? `\\hline ${content} \\\\\n\\hline` : content
  return environment('array', `{${edge}${columns.join('')}${edge}}${framed}`)
}

const environment = (name: string, content: string) => `\\begin{${name}}${content}\\end{${name}}`
