/** Whether previews may show the lines. They don't show lines that one brace holds together. */
export function isSupportedFormulaLatex(lines: readonly string[]): boolean {
  return !lines.some((line) => /left\\\{\\begin\{array\}\{l\}.*\\end\{array\}\\right/s.test(line))
}
