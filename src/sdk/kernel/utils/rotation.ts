import type { Point } from '../base/PositionInfo'

// On the screen y grows downwards, so a positive angle turns clockwise.

export const degree2Radians = (degrees: number) => (degrees * Math.PI) / 180
export const radians2degree = (radians: number) => (radians * 180) / Math.PI

function turn(x: number, y: number, radians: number, center: Point): Point {
  const sin = Math.sin(radians)
  const cos = Math.cos(radians)
  const dx = x - center.x
  const dy = y - center.y
  return { x: center.x + dx * cos - dy * sin, y: center.y + dx * sin + dy * cos }
}

const zero: Point = { x: 0, y: 0 }

/** The angle is in degrees. */
export function rotatePoint(
  { x, y }: Point,
  degrees: number,
  center: Point = zero,
  direction: 'clockwise' | 'counterclockwise' = 'clockwise',
): Point {
  return turn(x, y, degree2Radians(direction === 'counterclockwise' ? -degrees : degrees), center)
}

export function originCoor2RotatedCoor2(
  x: number,
  y: number,
  centerX: number,
  centerY: number,
  radians: number,
): Point {
  return turn(x, y, radians, { x: centerX, y: centerY })
}

export function rotatedCoor2OriginCoor2(
  x: number,
  y: number,
  centerX: number,
  centerY: number,
  radians: number,
): Point {
  return turn(x, y, -radians, { x: centerX, y: centerY })
}

/** Where the top left corner of a box goes when the box is turned about its centre. */
export function originCoor2RotatedCoor(x = 0, y = 0, width = 1, height = 1, radians = 0): Point {
  return turn(x, y, radians, { x: x + width / 2, y: y + height / 2 })
}

/** The way back: the corner of the unturned box, from the corner of the turned one. */
export function rotatedCoor2OriginCoor(x: number, y: number, width: number, height: number, radians: number): Point {
  const center = turn(width / 2, height / 2, radians, zero)
  return { x: x - (width / 2 - center.x), y: y - (height / 2 - center.y) }
}

export function calCoorInRotatedMatrix(x: number, y: number, radians: number, origin: Point = zero): Point {
  return turn(x, y, -radians, origin)
}

export function calCoorFromRaotatedMatrixCoor(x: number, y: number, radians: number): Point {
  return turn(x, y, radians, zero)
}

/** 0 for a point straight above the centre, 90 for one to its right. */
export function calRotationDegree(point: Point, center: Point): number {
  const fromRight = radians2degree(Math.atan2(center.y - point.y, point.x - center.x))
  return positiveNormalizeRotateAngle(90 - fromRight)
}

/** A full turn back stays 360. */
export function positiveNormalizeRotateAngle(degrees: number): number {
  return degrees >= 0 ? degrees % 360 : (degrees % 360) + 360
}

export function centroid(points: Point[]): Point {
  const sum = points.reduce((total, { x, y }) => ({ x: total.x + x, y: total.y + y }), zero)
  return { x: sum.x / points.length, y: sum.y / points.length }
}
