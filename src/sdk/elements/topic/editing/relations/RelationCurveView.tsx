/*
 * Draws one relation curve as an SVG path with an arrowhead, both computed from the same points;
 * it keeps no state, so callers pass a new curve for every change.
 */
import type { MouseEvent } from 'react'
import { arrowheadPoints, bezierPathString, type RelationCurve } from '../../relations/relationGeometry'
import './relations.css'

interface RelationCurveViewProps {
  curve: RelationCurve
  color?: string
  /**
   * Called in the capture phase of a press on the arrowhead; without it the arrowhead is just
   * drawn.
   */
  onArrowPress?(event: MouseEvent): void
}

/** A dashed line with an arrow at its end. */
export function RelationCurveView({ curve, color = 'rgb(149, 170, 216)', onArrowPress }: RelationCurveViewProps) {
  return (
    <svg className="topic-relation-curve">
      <path d={bezierPathString(curve)} stroke={color} />
      <polygon points={arrowheadPoints(curve)} onMouseDownCapture={onArrowPress} />
    </svg>
  )
}
