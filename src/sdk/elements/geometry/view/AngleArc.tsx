import { useRef, useState } from 'react'
import { geometryFillState } from '../fill/geometryFillState'
import { type Angle, type GeometryType } from '../records/geometryRecords'
import { angleArcShape } from './angleArcShape'
import { useCapturedPress } from './useCapturedPress'

export interface AngleArcProps {
  angle: Angle
  type: GeometryType
  color: string
  isShown: boolean
  isAngleHighlight: boolean
}

const highlight = 'rgba(211,81,81,1)'

interface AngleDrawingProps extends AngleArcProps {
  isHovered?: boolean
}

/** The arc of an angle and its value. */
export function AngleArc({ angle, type, color, isShown, isAngleHighlight, isHovered = false }: AngleDrawingProps) {
  const { outline, sector, label } = angleArcShape(angle, type)
  const isLit = isHovered || isAngleHighlight
  // That a circle is whole is plain to see. The ring around its centre only helps to hit it.
  const isTold = isShown && angle.angle !== 360
  const atRest = isTold ? color : 'transparent'
  return (
    <>
      <path d={outline} fill="none" stroke={isLit ? highlight : atRest} strokeDasharray={isLit ? '2,2' : undefined} />
      <path d={sector} fill={isLit ? 'rgba(255,0,0,0.2)' : 'transparent'} />
      {isTold && (
        <text x={label.x - 10} y={label.y + 5} fill={isHovered ? highlight : color}>
          {angle.angle}°
        </text>
      )}
    </>
  )
}

/** A click shows the value or hides it. */
export function AngleToggle({ onToggle, ...props }: AngleArcProps & { onToggle(): void }) {
  const [isHovered, setHovered] = useState(false)
  const group = useRef<SVGGElement>(null)
  useCapturedPress(group, () => {
    if (geometryFillState.isGeoFillingMode) return false
    onToggle()
    return true
  })
  return (
    <g
      ref={group}
      className="orvu-geometry-angle"
      data-orvu-cursor="pointer"
      onPointerEnter={() => setHovered(!geometryFillState.isGeoFillingMode)}
      onPointerLeave={() => setHovered(false)}
    >
      <AngleArc {...props} isHovered={isHovered} />
    </g>
  )
}
