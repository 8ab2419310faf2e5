import type { ShapeModel } from '../model/ShapeModel'
import { shapeBrushColor } from '../model/ShapeController'
import { drawingSize } from './ShapeSvg'

/** Width, in slide units, of what the pointer can hit of a line. */
const HIT_WIDTH = 10

/** A straight line with its arrow heads. */
export function LineShapeView({ model }: { model: ShapeModel }) {
  const { ctrlElement: line } = model
  const { width, height } = drawingSize(model)
  const viewBox = line.getViewBox()
  const [x1, y1, x2, y2] = line.getLinePoints()
  const strokeDasharray = line.getDash().join() || undefined
  const stroke = { stroke: shapeBrushColor(line.getStroke()), strokeWidth: line.getStrokeWidth(), strokeDasharray }
  return (
    <div className="orvu__svg-wrapper" style={{ lineHeight: 0, opacity: line.getOpacity() }}>
      <svg
        width={width}
        height={height}
        viewBox={`0,0,${viewBox.width},${viewBox.height}`}
        style={{ overflow: 'visible' }}
      >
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
