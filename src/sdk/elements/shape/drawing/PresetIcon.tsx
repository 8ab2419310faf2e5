import { lineArrowHeads, linePointsFromAdjusts, scaledLineDash } from '../geometry/lineGeometry'
import { shapePresetTable } from '../presets/shapePresets'

const SIZE = { width: 32, height: 32 }
const STROKE_WIDTH = 2

/** A small drawing of the shape itself. */
export function PresetIcon({ name }: { name: string }) {
  const preset = shapePresetTable[name]
  return (
    <svg {...SIZE} aria-hidden>
      {preset.path ? <path d={preset.path(SIZE.width, SIZE.height)} /> : <LineIcon name={name} />}
    </svg>
  )
}

function LineIcon({ name }: { name: string }) {
  const { geometry, lineType } = shapePresetTable[name].model(SIZE)
  const { linePoints } = linePointsFromAdjusts({ ...SIZE, adjusts: geometry.adjusts })
  const [x1, y1, x2, y2] = linePoints
  return (
    <>
      <line {...{ x1, y1, x2, y2 }} strokeDasharray={scaledLineDash(lineType, STROKE_WIDTH).join(' ') || undefined} />
      {lineArrowHeads({ strokeWidth: STROKE_WIDTH, linePoints, lineType }).map((points) => (
        <polyline key={points} points={points} />
      ))}
    </>
  )
}
