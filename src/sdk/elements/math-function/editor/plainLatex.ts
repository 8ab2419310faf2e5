/** Brings what the formula field writes into the LaTeX that functions are read from and stored as. */
export function plainLatex(latex: string): string {
  return latex
    .replace(/\\placeholder(?:\[[^\]]*\])?\{[^{}]*\}/g, '')
    .replace(/\\log_\{\s*\}/g, '\\log ')
    .replace(/\\operatorname\{\\mathrm\{(\w+)\}\}/g, '\\operatorname{$1}')
    .replace(/\\exponentialE(?![a-zA-Z]) ?/g, 'e')
    .replace(/\\frac(\d)(\d)/g, '\\frac{$1}{$2}')
    .replace(/([_^]|\\sqrt)(\d)/g, '$1{$2}')
}
