import type { Point } from '../../../kernel/base/PositionInfo'
import { rotatePoint } from '../../../kernel/utils/rotation'
import { add, cross, subtract, withLength } from '../figures/geometryMath'
import { type Angle, GeometryType } from '../records/geometryRecords'

const RING_RADIUS = 10

export interface AngleArcShape {
  /** Path data of the arc, of the square of a right angle, or of the ring around a circle's centre. */
  outline: string
  /** What the pointer hits. */
  sector: string
  /** The middle of the value. */
  label: Point
}

/** How an angle is drawn at its vertex. Small angles get a wide arc, so that there is room in them. */
export function angleArcShape({ angle, curPoint, prePoint, nextPoint }: Angle, type: GeometryType): AngleArcShape {
  const radius = angle > 30 ? Math.max(27 - 0.05 * (angle - 30), 16) : 45
  const before = withLength(subtract(prePoint, curPoint), radius)
  const after = withLength(subtract(nextPoint, curPoint), radius)
  const inwards = add(before, after)
  const at = (offset: Point) => toText(add(curPoint, offset))

  const arc = () => {
    const isClockwise = cross(before, after) * (180 - angle) < 0
    return `M${at(after)}A${radius},${radius} 0 ${angle > 180 ? 1 : 0} ${isClockwise ? 1 : 0} ${at(before)}`
  }
  const ring = () =>
    `M${at({ x: -RING_RADIUS, y: 0 })}A${RING_RADIUS},${RING_RADIUS} 0 1 1 ${at({ x: -RING_RADIUS, y: 1 })}Z`
  const outline = angle === 90 ? `M${at(before)}L${at(inwards)}L${at(after)}` : angle === 360 ? ring() : arc()

  const distance = type === GeometryType.Arc ? arcLabelDistance(angle) : labelDistance(angle, radius)
  const direction = angle === 180 ? rotatePoint(subtract(prePoint, curPoint), 90) : inwards
  // The value of a whole circle stands above its centre.
  const isOutwards = angle > 180 && angle < 360
  const label = add(curPoint, withLength(direction, isOutwards ? -distance : distance))
  return { outline, sector: `${outline}L${toText(curPoint)}Z`, label }
}

const toText = ({ x, y }: Point) => `${x},${y}`

function labelDistance(angle: number, radius: number) {
  if (angle === 90) return 45
  return radius + (angle > 30 ? 20 : 29)
}

function arcLabelDistance(angle: number) {
  if (angle === 360) return 18
  if (angle <= 30) return 54
  return angle === 90 ? 42 : 34
}
