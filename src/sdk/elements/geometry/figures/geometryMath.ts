import { getPointDistance } from '../../../kernel/base/paperGeometry'
import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import { rotatePoint } from '../../../kernel/utils/rotation'
import { type Angle, type Geometry, storedPoint } from '../records/geometryRecords'

// Y grows downwards, so a positive angle turns clockwise on the screen.

export const add = (a: Point, b: Point): Point => ({ x: a.x + b.x, y: a.y + b.y })
export const subtract = (a: Point, b: Point): Point => ({ x: a.x - b.x, y: a.y - b.y })
export const cross = (a: Point, b: Point) => a.x * b.y - a.y * b.x

/** The same direction in another length. What has no direction points to the right. */
export function withLength({ x, y }: Point, length: number): Point {
  const old = Math.hypot(x, y)
  return old === 0 ? { x: length, y: 0 } : { x: (x / old) * length, y: (y / old) * length }
}

/** To the left of the way from start to end. */
export const getPerpendicularOffset = (start: Point, end: Point, length: number): Point =>
  withLength(rotatePoint(subtract(end, start), -90), length)

/** Its sign tells to which side the way from a over b to c turns at b. */
export const getTurnCross = (a: Point, b: Point, c: Point) => cross(subtract(b, c), subtract(a, b))

export function getPointsBounds(points: readonly Point[]): Rect {
  const xs = points.map(({ x }) => x)
  const ys = points.map(({ y }) => y)
  const [x, y] = [Math.min(...xs), Math.min(...ys)]
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y }
}

/** Where the lines through a1, a2 and through b1, b2 meet, however far away; nothing for parallel lines. */
export function getLineIntersection(a1: Point, a2: Point, b1: Point, b2: Point): Point | undefined {
  const [a, b] = [subtract(a2, a1), subtract(b2, b1)]
  const slant = cross(a, b)
  if (slant === 0) return undefined
  const share = cross(subtract(b1, a1), b) / slant
  return { x: a1.x + a.x * share, y: a1.y + a.y * share }
}

function isPointInPolygon({ x, y }: Point, polygon: readonly Point[]): boolean {
  let isInside = false
  polygon.forEach((end, index) => {
    const start = polygon.at(index - 1)!
    const crossesRay = end.y > y !== start.y > y && x < ((start.x - end.x) * (y - end.y)) / (start.y - end.y) + end.x
    if (crossesRay) isInside = !isInside
  })
  return isInside
}

/** Whole degrees from 0 to 180 between the sides towards a and b; NaN for a side without length. */
export function getVertexAngle(vertex: Point, a: Point, b: Point): number {
  const [toA, toB] = [subtract(a, vertex), subtract(b, vertex)]
  const cosine = (toA.x * toB.x + toA.y * toB.y) / (Math.hypot(toA.x, toA.y) * Math.hypot(toB.x, toB.y))
  return Math.round((Math.acos(Math.min(Math.max(cosine, -1), 1)) * 180) / Math.PI)
}

/** A point close to the vertex, inside the polygon unless its angle there is larger than 180 degrees. */
function getAngleJudgePoint(previous: Point, vertex: Point, next: Point, distance = 0.01): Point {
  const middle = { x: (previous.x + next.x) / 2, y: (previous.y + next.y) / 2 }
  return add(vertex, withLength(subtract(middle, vertex), distance))
}

/** One for each vertex, in whole degrees that add up exactly. */
export function getPolygonAngles(points: readonly Point[]): Angle[] {
  if (points.length < 3) return []
  let rest = 180 * (points.length - 2)
  return points.map((vertex, index) => {
    const previous = points.at(index - 1)!
    const next = points[(index + 1) % points.length]
    let angle = getVertexAngle(vertex, previous, next)
    if (!isPointInPolygon(getAngleJudgePoint(previous, vertex, next), points)) angle = 360 - angle
    const isLast = index === points.length - 1
    // The last angle takes what the others lost by rounding.
    if (isLast && Math.abs(rest - angle) < 2) angle = rest
    if (Number.isNaN(angle)) angle = 180
    rest -= angle
    return {
      _type: 'Angle',
      angle,
      curPoint: storedPoint(vertex),
      prePoint: storedPoint(previous),
      nextPoint: storedPoint(next),
    }
  })
}

export const radiusOf = ({ points: [center, onCircle] }: Geometry) => getPointDistance(center, onCircle)

/** The ends of the arc of a sector, clockwise. */
export function getArcEnds(circle: Geometry): [start: Point, end: Point] {
  const [center] = circle.points
  const up = { x: 0, y: -radiusOf(circle) }
  const half = circle.angleOfEllipse / 2
  return [add(center, rotatePoint(up, -half)), add(center, rotatePoint(up, half))]
}

export function getArcAngle(circle: Geometry): Angle {
  const { angleOfEllipse: angle, points } = circle
  const [center] = points
  const top = { x: center.x, y: 0 }
  const [start, end] = angle === 360 ? [top, top] : getArcEnds(circle)
  return {
    _type: 'Angle',
    angle,
    curPoint: storedPoint(center),
    prePoint: storedPoint(start),
    nextPoint: storedPoint(end),
  }
}
