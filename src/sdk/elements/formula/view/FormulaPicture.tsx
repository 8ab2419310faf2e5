import type { FormulaLayout } from '../typesetting/layOutFormula'
import './formula.css'

interface FormulaPictureProps {
  formula: FormulaLayout
  /** Of the box that the formula fills. A number counts pixels. */
  width: number | string
  height: number | string
  color?: string
  /** Whether the formula may lose its proportions in a box of other ones. */
  isStretched?: boolean
}

/** A formula to look at. It needs no font, so that it can be made into a picture anywhere. */
export function FormulaPicture({ formula, width, height, color, isStretched = false }: FormulaPictureProps) {
  return (
    <svg
      className="orvu-formula"
      viewBox={`0 0 ${formula.width} ${formula.height}`}
      preserveAspectRatio={isStretched ? 'none' : undefined}
      style={{ width, height, color }}
    >
      <desc>{formula.latex.join('\n')}</desc>
      {formula.lines.map(({ x, baseline, markup }) => (
        <g
          key={baseline}
          transform={`translate(${x} ${baseline})`}
          // The typesetter writes the markup itself and escapes what it takes over.
          // oxlint-disable-next-line react/no-danger
          dangerouslySetInnerHTML={{ __html: markup }}
        />
      ))}
    </svg>
  )
}
