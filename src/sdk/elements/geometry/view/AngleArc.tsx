import { useRef, useState } from 'react'
import { type PressWatch, watchPress } from '../../../kernel/utils/watchPress'
import { geometryFillState } from '../fill/geometryFillState'
import { type Angle, type GeometryType } from '../records/geometryRecords'
import { angleArcShape } from './angleArcShape'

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
  // The ring around the centre of a whole circle only shows where to click.
  const atRest = isShown && angle.angle !== 360 ? color : 'transparent'
  return (
    <>
      <path d={outline} fill="none" stroke={isLit ? highlight : atRest} strokeDasharray={isLit ? '2,2' : undefined} />
      <path d={sector} fill={isLit ? 'rgba(255,0,0,0.2)' : 'transparent'} />
      {isShown && (
        <text x={label.x - 10} y={label.y + 5} fill={isHovered ? highlight : color}>
          {angle.angle}°
        </text>
      )}
    </>
  )
}

/** A click shows the value or hides it. In small figures angles take up most of the room, so a drag moves the figure. */
export function AngleToggle({ onToggle, ...props }: AngleArcProps & { onToggle(): void }) {
  const [isHovered, setHovered] = useState(false)
  const press = useRef<PressWatch>()
  return (
    <g
      className="orvu-geometry-angle"
      data-orvu-cursor="pointer"
      onMouseDown={({ nativeEvent }) => (press.current = watchPress(nativeEvent))}
      onClick={() => {
        if (press.current?.isClick() && !geometryFillState.isGeoFillingMode) onToggle()
      }}
      onPointerEnter={() => setHovered(!geometryFillState.isGeoFillingMode)}
      onPointerLeave={() => setHovered(false)}
    >
      <AngleArc {...props} isHovered={isHovered} />
    </g>
  )
}
