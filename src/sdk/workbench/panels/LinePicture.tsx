import { lineArrowHeads, scaledLineDash } from '../../elements/shape/geometry/lineGeometry'
import type { ELineType } from '../../save-info/values/enums'

const STROKE_WIDTH = 1.5

/** A short line as the line type draws it. */
export function LinePicture({ lineType }: { lineType: ELineType }) {
  const heads = lineArrowHeads({ strokeWidth: STROKE_WIDTH, linePoints: [2, 8, 32, 8], lineType })
  return (
    <svg width={34} height={16} fill="none" stroke="currentColor" strokeWidth={STROKE_WIDTH}>
      <path d="M2 8h30" strokeDasharray={scaledLineDash(lineType, STROKE_WIDTH).join(' ')} />
      {heads.map((points) => (
        <polyline key={points} points={points} />
      ))}
    </svg>
  )
}
