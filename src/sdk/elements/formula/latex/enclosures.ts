/** By the notation of an enclosure, what it makes of the LaTeX inside. */
const enclosures: Readonly<Record<string, (latex: string) => string>> = {
  actuarial: (latex) => `\\overline{\\left.${latex}\\right|}`,
  radical: (latex) => `\\sqrt{${latex}}`,
  box: (latex) => `\\boxed{${latex}}`,
  roundedbox: (latex) => `\\boxed{${latex}}`,
  circle: (latex) => `\\boxed{${latex}}`,
  left: (latex) => `\\left|${latex}\\right.`,
  right: (latex) => `\\left.${latex}\\right|`,
  top: (latex) => `\\overline{${latex}}`,
  bottom: (latex) => `\\underline{${latex}}`,
  updiagonalstrike: (latex) => `\\cancel{${latex}}`,
  downdiagonalstrike: (latex) => `\\bcancel{${latex}}`,
  'updiagonalstrike downdiagonalstrike': (latex) => `\\xcancel{${latex}}`,
  updiagonalarrow: (latex) => `\\cancelto{}{${latex}}`,
  'updiagonalstrike updiagonalarrow northeastarrow': (latex) => `\\cancelto{}{${latex}}`,
  verticalstrike: (latex) => `\\hcancel{${latex}}`,
  horizontalstrike: (latex) => `\\hcancel{${latex}}`,
  madruwb: (latex) => `\\underline{\\left.${latex}\\right|}`,
  phasorangle: (latex) => `{\\angle \\underline{${latex}}}`,
}
const longDivision = (latex: string) => `\\overline{\\left.\\right)${latex}}`

/** Several notations that have no sign together are drawn around each other. */
export function encloseLatex(notation: string, latex: string): string {
  if (Object.hasOwn(enclosures, notation)) return enclosures[notation](latex)
  const parts = notation?.trim().split(/\s+/) ?? []
  const isKnown = parts.length > 1 && parts.every((part) => Object.hasOwn(enclosures, part))
  return isKnown ? parts.reduce((inside, part) => enclosures[part](inside), latex) : longDivision(latex)
}
