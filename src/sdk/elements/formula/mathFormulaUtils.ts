/* The operations on formulas together, for whoever writes them: it brings the typesetter along, so import it only then. */
export { mathFormulaEditEvents } from './formulaEditEvents'
export { isSupportedFormulaLatex } from './isSupportedFormulaLatex'
export { latexLinesToMathML } from './latexLinesToMathML'
export { mathmlToLatex } from './mathmlToLatex'
