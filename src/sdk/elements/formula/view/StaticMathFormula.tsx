/*
 * Sets a stored formula in a styled block that takes the caller's ref; `formulaId` is both the id
 * reported as loaded and part of a class name.
 */
import { forwardRef, type CSSProperties } from 'react'
import { StaticFormula } from './StaticFormula'
import './StaticMathFormula.css'

export interface StaticMathFormulaProps {
  /** As stored. */
  mathML: string
  formulaId: string
  color?: string
  /** Of the lines. */
  style?: CSSProperties
}

/** A formula to read. */
export const StaticMathFormula = forwardRef<HTMLDivElement, StaticMathFormulaProps>(function StaticMathFormula(
  { mathML, formulaId, color = '#333', style },
  ref,
) {
  // `style` is spread after `color`, so a colour in it wins.
  return (
    <div ref={ref} className="orvu-component-formula">
      <div className={`component-math-formula math-formula-${formulaId}`} style={{ color, ...style }}>
        <StaticFormula elementId={formulaId} mathML={mathML} failure="暂不支持该公式：MathFormula" />
      </div>
    </div>
  )
})
