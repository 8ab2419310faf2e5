import type { ShapeModel } from '../model/ShapeModel'
import { paintOf, usePaintId } from './ShapePaints'

/** Width, in slide units, of what the pointer can hit of a line. */
const HIT_WIDTH = 10

/** A straight line with its arrow heads. */
export function LineShapeView({ model }: { model: ShapeModel }) {
  const { ctrlElement: line } = model
  // Drawn in its own size: scaled to that of the element, a nearly flat line would not reach its ends.
  const { width, height } = line.getViewBox()
  const [x1, y1, x2, y2] = line.getLinePoints()
  const strokeDasharray = line.getDash().join() || undefined
  const box = { x: Math.min(x1, x2), y: Math.min(y1, y2), width: Math.abs(x2 - x1), height: Math.abs(y2 - y1) }
  const { paint, definition } = paintOf(line.getStroke(), usePaintId(), box)
  const stroke = { stroke: paint, strokeWidth: line.getStrokeWidth(), strokeDasharray }
  return (
    <div className="orvu__svg-wrapper" style={{ lineHeight: 0, opacity: line.getOpacity() }}>
      <svg
        width={width}
        height={height}
        viewBox={`0,0,${width},${height}`}
        style={{ display: 'block', overflow: 'visible' }}
      >
        {definition && <defs>{definition}</defs>}
        {line.getArrows().map((points) => (
          <polyline key={points} points={points} fill="none" {...stroke} />
        ))}
        <line {...{ x1, y1, x2, y2 }} {...stroke} pointerEvents="none" />
        <line
          {...{ x1, y1, x2, y2 }}
          {...stroke}
          strokeOpacity={0}
          strokeWidth={HIT_WIDTH}
          pointerEvents="visiblepainted"
        />
      </svg>
    </div>
  )
}
