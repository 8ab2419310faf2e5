/*
 * Draws one figure as SVG elements, to be placed inside an svg of the caller. Lines go to a view
 * of their own, which adds an arrow, ticks or dots at the ends; other figures become a single
 * filled path, with a dot at the centre of a whole circle. Outlines of both kinds take their
 * colour, width and dashes from the same helper.
 */
import { useState } from 'react'
import type { Point } from '../../../kernel/base/PositionInfo'
import { uuid } from '../../../kernel/utils/uuid'
import { scaledLineDash } from '../../shape/geometry/lineGeometry'
import { figurePath, isCircle, isLine } from '../figures/figures'
import { add, getPerpendicularOffset } from '../figures/geometryMath'
import { type Geometry, GeometrySegmentType } from '../records/geometryRecords'

interface FigureViewProps {
  figure: Geometry
  fill: string
}

/** The figure itself. What the fill mode previews has the class "geometry". */
export function FigureView({ figure, fill }: FigureViewProps) {
  // The fill stops here, since a line has no area to paint.
  if (isLine(figure)) return <LineGeometryView line={figure} />
  const [center] = figure.points
  return (
    <>
      <path className="geometry" d={figurePath(figure)} fill={fill} {...strokeOf(figure)} />
      {isCircle(figure) && figure.angleOfEllipse === 360 && (
        <circle cx={center.x} cy={center.y} r={2} fill={figure.stroke.color} />
      )}
    </>
  )
}

/**
 * An empty dash list joins to an empty string, which becomes undefined so that the attribute is
 * left out and the stroke is solid.
 */
function strokeOf({ stroke, strokeThickness, lineType }: Geometry) {
  return {
    stroke: stroke.color,
    strokeWidth: strokeThickness,
    strokeDasharray: scaledLineDash(lineType, strokeThickness).join(' ') || undefined,
    strokeLinejoin: 'round' as const,
  }
}

const { Ray, Segment, DotRay, DotSegment, EndArrowLine } = GeometrySegmentType

/**
 * A component of its own because it holds state: called inside FigureView after the check for
 * lines, the hook would run for some figures only.
 */
function LineGeometryView({ line }: { line: Geometry }) {
  // The same line may be drawn in several React roots, whose own ids repeat.
  const [arrowId] = useState(uuid)
  const { stroke, strokeThickness: width, segmentType, newSegmentType = segmentType } = line
  // The ends are rounded once and used for line, ticks and dots alike, so that they stay together:
  // 10.4 becomes 10 and 10.6 becomes 11 for all of them.
  const [start, end] = line.points.map(({ x, y }) => ({ x: Math.round(x), y: Math.round(y) }))
  const isArrow = newSegmentType === EndArrowLine
  const hasBothEnds = newSegmentType === Segment || newSegmentType === DotSegment
  const decorated = hasBothEnds ? [start, end] : [start]
  // The offset grows with the stroke: a width of 2 asks for 3 * 2 = 6. Both ends add the same
  // offset, so their ticks point to the same side of the line.
  const tick = getPerpendicularOffset(start, end, 3 * width)
  return (
    <>
      {isArrow && (
        <marker id={arrowId} viewBox="0 0 12 12" refX="6" refY="6" markerWidth="6" markerHeight="6" orient="auto">
          <path d="M2,2 L10,6 L2,10 L7,6 L2,2" fill="none" stroke={stroke.color} strokeWidth={2} />
        </marker>
      )}
      <line
        {...segment(start, end)}
        {...strokeOf(line)}
        strokeLinecap="round"
        markerEnd={isArrow ? `url(#${arrowId})` : undefined}
      />
      {decorated.map((point, index) => {
        // Ticks take only colour and width from the line, not its dashes, so they stay solid on a
        // dashed line.
        if (newSegmentType === Ray || newSegmentType === Segment)
          return <line key={index} {...segment(point, add(point, tick))} stroke={stroke.color} strokeWidth={width} />
        // At a width of 2 the radius is 2.6, so the dot is wider than the line and covers its end.
        if (newSegmentType === DotRay || newSegmentType === DotSegment)
          return (
            <circle key={index} cx={point.x} cy={point.y} r={1.3 * width} fill={stroke.color} stroke={stroke.color} />
          )
        // Plain lines and arrows get here for their start point, which is in the list whatever the
        // type; the arrow head comes from the marker instead.
        return null
      })}
    </>
  )
}

const segment = (from: Point, to: Point) => ({ x1: from.x, y1: from.y, x2: to.x, y2: to.y })
