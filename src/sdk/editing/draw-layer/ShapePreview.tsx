/*
 * Paints the drawing under way as an SVG placed at its corner on the layer. Paths, parts and the
 * box are given in slide units inside a group scaled like the slide, while a line is converted to
 * pixels on its own. The options choose what is painted, and some choices can appear together,
 * such as a path and a line.
 */
import { useId } from 'react'
import { useService } from '../../kernel/di/useService'
import type { DrawLayerOptions, ShapeDrawingResult } from '../../kernel/ids/IDrawLayerService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { ArrowMarker } from './ArrowMarker'
import { slideToLayerPoint } from './layerPoints'
import { hasParts, paintedParts } from './shapeParts'

const drawLayerDefaultStroke = 'rgba(92,129,204,1)'
const drawLayerDefaultFill = 'transparent'
const drawLayerDashArray = '12,3'

/** What is being drawn, at the place and size that it will have on the slide. */
export function ShapePreview({ drawing, options }: { drawing: ShapeDrawingResult; options: DrawLayerOptions }) {
  const { shapeType = '', isPath = false, isLine = false } = options
  const {
    fill = drawLayerDefaultFill,
    stroke = drawLayerDefaultStroke,
    strokeWidth = 2,
    hasStrokeDash = false,
  } = options
  // The plain box has stroke options of its own, so those for paths and lines don't affect it.
  const { rectStroke = drawLayerDefaultStroke, rectStrokeWidth = 2, hasRectStrokeDash = false } = options
  const { path, width, height, line } = drawing
  // Unique to this component, so that the arrow reference can't pick up a marker of another SVG on
  // the page.
  const markerId = useId()
  const scale = useService(ISlideService).getScaleRatio()
  // Both must be 0 for nothing to be painted. A level line, 100 wide and 0 high, still shows.
  if (width === 0 && height === 0) return null

  // Rounded up, so that a short length doesn't vanish: 5 units at a scale of 0.1 are 0.5 pixels
  // and become 1.
  const inPixels = (length: number) => Math.ceil(length * scale)
  // Coordinates inside the SVG, those of the line too, count from this corner.
  const { x, y } = slideToLayerPoint(drawing)
  const arrow = `url(#${markerId})`
  return (
    <svg
      style={{ position: 'absolute', left: x, top: y, overflow: 'visible', pointerEvents: 'none' }}
      width={inPixels(width)}
      height={inPixels(height)}
    >
      <ArrowMarker id={markerId} fill={fill} stroke={stroke} />
      <g transform={`scale(${scale})`}>
        {isPath && shapeType !== 'RectangleMark' && (
          <path d={path} fill={fill} stroke={stroke} strokeWidth={strokeWidth} />
        )}
        {hasParts(shapeType) &&
          paintedParts(path, shapeType, fill, { stroke, strokeWidth }).map(({ path: d, ...paint }, index) => (
            <path key={index} d={d} {...paint} />
          ))}
        {!isPath && !isLine && (
          <rect
            width={width}
            height={height}
            fill="none"
            stroke={rectStroke}
            strokeWidth={rectStrokeWidth}
            strokeDasharray={hasRectStrokeDash ? drawLayerDashArray : undefined}
          />
        )}
      </g>
      {/* In pixels, so that its stroke doesn't shrink and grow with the slide. */}
      {isLine && (
        <line
          x1={inPixels(line.x1)}
          y1={inPixels(line.y1)}
          x2={inPixels(line.x2)}
          y2={inPixels(line.y2)}
          stroke={stroke}
          strokeWidth={strokeWidth}
          strokeDasharray={hasStrokeDash ? drawLayerDashArray : undefined}
          markerStart={shapeType === 'LineArrowStartEnd' ? arrow : undefined}
          markerEnd={shapeType === 'LineArrowStartEnd' || shapeType === 'LineArrowEnd' ? arrow : undefined}
        />
      )}
    </svg>
  )
}
