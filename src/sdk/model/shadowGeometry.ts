import type { Point } from '../kernel/base/PositionInfo'
import { degree2Radians } from '../kernel/utils/rotation'
import type { PerspectiveShadow } from './elementEffects'

/** Where a shadow falls, in whole units: 0 degrees is up, 90 to the right. */
export function angleToOffset(angle: number, distance = 1): Point & { angle: number } {
  const radians = degree2Radians(angle)
  return { x: wholeUnits(distance * Math.sin(radians)), y: -wholeUnits(distance * Math.cos(radians)) || 0, angle }
}

function wholeUnits(length: number): number {
  // Neither -0 nor NaN may reach a style.
  return Math.round(length) || 0
}

/** Moves the laid-down shadow so that it touches the turned element's lower edge. */
export function getPerspectiveShadowOffset(
  width: number,
  height: number,
  rotation: number,
  { shadowMatrix: { m21, m22 } }: PerspectiveShadow,
): Point {
  const radians = degree2Radians(rotation)
  const turnedHeight = height * Math.abs(Math.cos(radians)) + width * Math.abs(Math.sin(radians))
  return { x: (-m21 * turnedHeight) / 2, y: ((1 - m22) * turnedHeight) / 2 }
}

/** Lays a copy of the element down, about its centre. The copy brings its rotation along. */
export function getPerspectiveShadowTransform({ shadowMatrix }: PerspectiveShadow) {
  const { m11, m12, m21, m22 } = shadowMatrix
  return { transform: `matrix(${m11}, ${m12}, ${m21}, ${m22}, 0, 0)` }
}
