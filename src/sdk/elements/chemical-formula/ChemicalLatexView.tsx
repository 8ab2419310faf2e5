import { forwardRef, type CSSProperties } from 'react'
import { StaticFormula } from '../formula/view/StaticFormula'
import { UnsupportedChemicalFormula } from './UnsupportedChemicalFormula'

interface ChemicalLatexViewProps {
  /** As stored. */
  chemicalFormula: string
  formulaId: string
  scale?: number
  color?: string
  style?: CSSProperties
  transformOrigin?: string
}

/** A chemical formula inside another element. */
export const ChemicalLatexView = forwardRef<HTMLDivElement, ChemicalLatexViewProps>(function ChemicalLatexView(
  { chemicalFormula, formulaId, scale = 1, color = '#000', style, transformOrigin = 'left top' },
  ref,
) {
  return (
    <div ref={ref} style={{ color, transform: `scale(${scale})`, transformOrigin, ...style }}>
      <StaticFormula
        elementId={formulaId}
        mathML={chemicalFormula}
        isUpright
        failure={<UnsupportedChemicalFormula />}
      />
    </div>
  )
})
