/** The sign by which an arrow is stored. The first two are from the private characters of a symbol font. */
const arrowGlyphs: Readonly<Record<string, string>> = {
  xleftarrow: '\uF0AC',
  xrightarrow: '\uF0AE',
  xlongequal: '₌',
  xrightleftharpoons: '⇌',
}
const glyphs = Object.values(arrowGlyphs)

export const isArrowGlyph = (text: string) => glyphs.includes(text)

/**
 * Writes the arrows of reactions, `\xrightarrow[below]{above}` or `\xrightarrow{below}{above}`, as signs with texts
 * over and under them.
 */
export function arrowsToOverset(latex: string): string {
  const arrow = /\\(xleftarrow|xrightarrow|xlongequal|xrightleftharpoons)(?![a-zA-Z])/.exec(latex)
  if (!arrow) return latex
  const start = arrow.index + arrow[0].length
  const below = readGroup(latex, start, '[', ']') ?? readGroup(latex, start, '{', '}')
  const above = below && readGroup(latex, below.end, '{', '}')
  if (!above) throw new Error(`The arrow ${latex.slice(arrow.index)} needs a text below and one above.`)
  const texts = [above, below].map(({ content }) => `{${arrowsToOverset(content)}}`).join('')
  return `${latex.slice(0, arrow.index)}\\overunderset${texts}{\\text{${arrowGlyphs[arrow[1]]}}}${arrowsToOverset(latex.slice(above.end))}`
}

/** What stands between the two signs, when the text goes on with the first. Groups of the same kind may lie inside. */
function readGroup(latex: string, position: number, open: string, close: string) {
  const start = position + /^\s*/.exec(latex.slice(position))![0].length
  if (latex[start] !== open) return undefined
  let depth = 0
  for (let index = start; index < latex.length; index++) {
    if (latex[index] === open) depth++
    if (latex[index] === close) depth--
    if (depth === 0) return { content: latex.slice(start + 1, index), end: index + 1 }
  }
  return undefined
}
