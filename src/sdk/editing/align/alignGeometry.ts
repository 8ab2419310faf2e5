import type { Rect } from '../../kernel/base/PositionInfo'
import type { AlignParameter } from '../../kernel/ids/IAlignService'

/** By the exact value of the number, halves away from zero. */
export function roundToTenth(value: number): number {
  return Number(value.toFixed(1))
}

export function isWithinRange(a: number, b: number, range = 5): boolean {
  return Math.abs(a - b) <= range
}

export function isNear(a: number, b: number, tolerance = 1): boolean {
  return Math.abs(a - b) < tolerance
}

type With<Keys extends keyof AlignParameter> = AlignParameter & Required<Pick<AlignParameter, Keys>>

export function hasRotation(parameter: AlignParameter): parameter is With<'rotation'> {
  return parameter.rotation !== undefined
}

export function hasPosition(parameter: AlignParameter): parameter is With<'x' | 'y'> {
  return parameter.x !== undefined && parameter.y !== undefined
}

export function hasRect(parameter: AlignParameter): parameter is With<'x' | 'y' | 'width' | 'height'> {
  return hasPosition(parameter) && parameter.width !== undefined && parameter.height !== undefined
}

export function hasLine(
  parameter: AlignParameter,
): parameter is With<'linePoints' | 'movingLinePoint' | 'realRotation'> {
  const { linePoints, movingLinePoint, realRotation } = parameter
  return linePoints !== undefined && movingLinePoint !== undefined && realRotation !== undefined
}

export function sharesRow(rect: Rect, other: Rect): boolean {
  return rect.y + rect.height >= other.y && rect.y <= other.y + other.height
}

export function sharesColumn(rect: Rect, other: Rect): boolean {
  return rect.x + rect.width >= other.x && rect.x <= other.x + other.width
}

/** What tells the two directions apart, so that each rule is written once. */
export interface Axis {
  start: 'x' | 'y'
  size: 'width' | 'height'
  /** Whether two rectangles lie side by side along this axis. */
  isInLine(rect: Rect, other: Rect): boolean
}

export const horizontal: Axis = { start: 'x', size: 'width', isInLine: sharesRow }
export const vertical: Axis = { start: 'y', size: 'height', isInLine: sharesColumn }
