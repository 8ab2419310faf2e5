/*
 * Shows stored MathML by turning it into LaTeX lines and letting mathlive write the markup for
 * each one. MQInit runs once, when the module loads, ahead of the first rendering here.
 */
import { convertLatexToMarkup } from 'mathlive'
import { forwardRef, useMemo, type CSSProperties } from 'react'
import { mathmlToLatex } from './mathmlToLatex'
import { MQInit } from './MQInit'
import './StaticMathFormula.css'

MQInit()

export interface StaticMathFormulaProps {
  /** As stored. */
  mathML: string
  formulaId: string
  color?: string
  /** Of each line. */
  style?: CSSProperties
}

/** A formula to read. */
export const StaticMathFormula = forwardRef<HTMLDivElement, StaticMathFormulaProps>(function StaticMathFormula(
  { mathML, formulaId, color = '#333', style },
  ref,
) {
  const lines = useMemo(() => mathmlToLatex(mathML, color), [mathML, color])
  // mathmlToLatex leaves an empty row without its colour wrapper, so it is still blank here. One
  // blank row replaces the whole formula by the notice, and the ref then gets no element.
  if (lines.some((latex) => latex.trim() === ''))
    return <div className="not-support-formula math-formula">暂不支持该公式：MathFormula</div>
  return (
    <div ref={ref} className="orvu-component-formula">
      {lines.map((latex, index) => (
        <div
          key={index}
          className={`component-math-formula math-formula-${formulaId}`}
          style={style}
          // The library writes the markup itself and escapes what it takes over.
          // oxlint-disable-next-line react/no-danger
          dangerouslySetInnerHTML={{ __html: convertLatexToMarkup(latex) }}
        />
      ))}
    </div>
  )
})
