/** Slashes over an equals sign. */
const parallelAndEqual = String.raw`\mathrel{\mathrlap{\raise{.42em}{\scriptstyle{\,/\!/}}}{=}}`

/** A stored formula in the commands by which the typesetter draws it best. */
export function drawableLatex(latex: string): string {
  return latex
    .replaceAll('\\color{', '\\textcolor{')
    .replaceAll('\\fracc{', '\\frac{')
    .replaceAll('\\parallelAndEqual', parallelAndEqual)
    .replaceAll('\\xrightleftharpoons', '\\reversibleArrow')
    .replace(/\\overrightarrow(\{\w\})/g, '\\vec$1')
}
