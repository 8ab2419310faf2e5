import { buildPathString, type PathSegment } from '../../../kernel/utils/paths'
import {
  ellipse,
  findAdjust,
  lineIntersection,
  pointOnEllipse,
  pointsToClosedPath,
  scalePathToSize,
  smallerSide,
  type OutlineInput,
  type Pair,
} from './outlinePaths'

/* Outlines of presets that need their adjusts. Without one that it reads, an outline is empty. */

const scaleX = ({ adjusts }: OutlineInput, id: string) => findAdjust(adjusts, id)?.scaleX ?? 0

/** The place in the box that an adjust stands for. */
export function adjustPoint({ w, h, adjusts }: OutlineInput, id: string): Pair | undefined {
  const adjust = findAdjust(adjusts, id)
  return adjust && [adjust.scaleX * w, adjust.scaleY * h]
}

/** With or without a right angle: the tip lies anywhere on the upper edge. */
export function trianglePath(input: OutlineInput) {
  const { w, h } = input
  return findAdjust(input.adjusts, '0') ? pointsToClosedPath([scaleX(input, '0') * w, 0], [w, h], [0, h]) : ''
}

/** A rectangle with two pairs of rounded corners. */
export function curveRhombusPath(input: OutlineInput) {
  const { w, h } = input
  const [s, c] = ['0', '1'].map((id) => smallerSide(w, h) * scaleX(input, id))
  return buildPathString([
    ['M', s, 0],
    ['L', w - c, 0],
    ['A', c, c, 0, 0, 1, w, c],
    ['L', w, h - s],
    ['A', s, s, 0, 0, 1, w - s, h],
    ['L', c, h],
    ['A', c, c, 0, 0, 1, 0, h - c],
    ['L', 0, s],
    ['A', s, s, 0, 0, 1, s, 0],
    ['Z'],
  ])
}

/** A slice of an ellipse, from its start to its end against the clock. */
export function fanPath(input: OutlineInput) {
  const [start, center, end, radii] = ['0', '1', '2', '3'].map((id) => adjustPoint(input, id))
  if (!start || !center || !end || !radii) return ''
  const angle = ([x, y]: Pair) => Math.atan2(center[1] - y, x - center[0])
  const turn = (angle(end) - angle(start) + 2 * Math.PI) % (2 * Math.PI)
  return buildPathString([
    ['M', ...start],
    ['A', ...radii, 0, turn > Math.PI ? 1 : 0, 0, ...end],
    ['L', ...center],
    ['Z'],
  ])
}

const defaultMark: readonly Pair[] = [
  [0, 0.125],
  [-0.155555555555556, 0.125],
  [-0.333333333333333, 1.1],
]

/** The line that points out of the rectangle. */
export const rectangleMarkPoints = (input: OutlineInput): Pair[] =>
  defaultMark.map(([x, y], index) => adjustPoint(input, String(index)) ?? [x * input.w, y * input.h])

/** A rectangle with a line that points out of it. */
export function rectangleMarkPath(input: OutlineInput) {
  const { w, h } = input
  const mark = rectangleMarkPoints(input).map((point, index): PathSegment => [index === 0 ? 'M' : 'L', ...point])
  return pointsToClosedPath([0, 0], [w, 0], [w, h], [0, h]) + buildPathString(mark)
}

const cloud = {
  width: 148,
  height: 106,
  path: 'M87 0C95.59 0 103.252 5.091 107.194 12.588C109.944 11.56 112.909 11 116 11C130.359 11 142 23.088 142 38C142 40.513 141.669 42.947 141.051 45.255C145.383 50.342 148 56.911 148 64C148 80.792 135.016 94 119 94C117.264 94 115.564 93.845 113.912 93.547C106.794 101.227 96.869 106 86 106C75.138 106 65.373 101.651 58.211 94.576C54.276 96.761 49.778 98 45 98C35.219 98 26.609 92.806 21.602 84.935C21.074 84.978 20.539 85 20 85C8.954 85 0 75.822 0 64C0 57.465 3.265 51.53 8.284 47.853C6.825 44.934 6 41.589 6 38C6 27.178 14.954 18 26 18C28.639 18 31.159 18.524 33.466 19.469C37.776 9.832 47.252 3 58 3C62.676 3 67.052 4.134 70.891 6.128C75.118 2.318 80.74 0 87 0Z',
}

export const cloudPath = ({ w, h }: OutlineInput) => scalePathToSize(cloud, { width: w, height: h })

/** A thought: two small circles lead from the cloud to the thinker. */
export function bubblePath(input: OutlineInput) {
  const { w, h } = input
  const tip = adjustPoint(input, '0')
  if (!tip) return ''
  const edge = pointOnEllipse([w / 2, h / 2], [w / 2, h / 2], tip)
  const circle = (center: Pair, [radiusX, radiusY]: Pair) =>
    ellipse(center, [(radiusX / cloud.width) * w, (radiusY / cloud.height) * h]).pathData
  const between: Pair = [(tip[0] + edge[0]) / 2, (tip[1] + edge[1]) / 2]
  return cloudPath(input) + circle(tip, [7, 4.5]) + circle(between, [11.5, 7.5])
}

/** Rises on the left and bends to the right. */
export function curveArrowPath(input: OutlineInput) {
  const { w, h } = input
  const m = smallerSide(w, h)
  const neck = w - m * scaleX(input, '1')
  const shaft = m * scaleX(input, '2')
  const middle = m / 4
  const bend = m / 2
  return buildPathString([
    ['M', neck, middle - shaft / 2],
    ['L', neck, 0],
    ['L', w, middle],
    ['L', neck, 2 * middle],
    ['L', neck, middle + shaft / 2],
    ['L', bend, middle + shaft / 2],
    ['A', bend - shaft, bend - shaft, 0, 0, 0, shaft, middle - shaft / 2 + bend],
    ['L', shaft, h],
    ['L', 0, h],
    ['L', 0, middle - shaft / 2 + bend],
    ['A', bend, bend, 0, 0, 1, bend, middle - shaft / 2],
    ['Z'],
  ])
}

/** Length of the head's base, as a fraction of the smaller side's half. */
export const ROTATION_HEAD = 59 / 120

/** Corners of the arrow that turns along the left half of an ellipse. The first adjust holds length and thickness. */
export function rotationArrowPoints({ w, h, adjusts }: OutlineInput) {
  const { scaleX: length = 0, scaleY: thickness = 0 } = adjusts?.[0] ?? {}
  const half = smallerSide(w, h) / 2
  const band = thickness * half
  const radius = (h - ROTATION_HEAD * half - band) / 2
  /** Lower half of the ellipse around (w, radius). */
  const yAt = (x: number) => radius + radius * Math.sqrt(1 - ((x - w) / w) ** 2)
  const neck = w - w * length
  const neckY = yAt(neck)
  const shoulder = (ROTATION_HEAD - thickness) * half
  return {
    radius,
    start: [0.8 * w, 2 * radius - yAt(0.8 * w)] as Pair,
    startInner: [0.8 * w, 2 * radius - yAt(0.8 * w) + 2 * band] as Pair,
    left: [0, radius] as Pair,
    leftInner: [0, radius + 2 * band] as Pair,
    crossing: [w - w * Math.sqrt(Math.max(0, 1 - (band / radius) ** 2)), radius + band] as Pair,
    neck: [neck, neckY] as Pair,
    neckInner: [neck, neckY + 2 * band] as Pair,
    headTop: [neck, neckY - shoulder] as Pair,
    headBottom: [neck, neckY + 2 * band + shoulder] as Pair,
    tip: [w, h - ROTATION_HEAD * half] as Pair,
  }
}

export function rotationArrowPath(input: OutlineInput) {
  if (!input.adjusts?.length) return ''
  const p = rotationArrowPoints(input)
  const along = (sweep: number, to: Pair): PathSegment => ['A', input.w, p.radius, 0, 0, sweep, ...to]
  return buildPathString([
    ['M', ...p.start],
    along(0, p.left),
    along(0, p.crossing),
    along(1, p.startInner),
    ['Z'],
    ['M', ...p.left],
    along(0, p.neck),
    ['L', ...p.headTop],
    ['L', ...p.tip],
    ['L', ...p.headBottom],
    ['L', ...p.neckInner],
    along(1, p.leftInner),
    ['Z'],
  ])
}

/** Tips and inner corners of a regular star, in fractions of its box. The last one is the handle's place. */
const starPoints: readonly Pair[] = [
  [0.5, 0],
  [0.6416407998501921, 0.3478019210052445],
  [1, 0.381966020331824],
  [0.7291795972214971, 0.6310835287896134],
  [0.8090169878544449, 1],
  [0.5, 0.8061611229104974],
  [0.1909830011513351, 1],
  [0.2708204051543191, 0.6310835287896134],
  [0, 0.381966020331824],
  [0.35835920252562264, 0.3478019210052445],
]

export const starCorner = starPoints[9]

/** The corners for the size, and where the edges between neighbouring tips pass the inner ones. */
export function starFrame({ w, h }: OutlineInput) {
  const corners = starPoints.map(([x, y]): Pair => [x * w, y * h])
  const center: Pair = [w / 2, h / 2]
  const edgeBeside = (index: number) =>
    lineIntersection(center, corners[index], corners[index - 1], corners[(index + 1) % corners.length])
  return { corners, center, edgeBeside }
}

/** All inner corners go as far towards the centre, or away from it, as the one with the handle. */
export function adjustableStarPath(input: OutlineInput) {
  const handle = adjustPoint(input, '0')
  if (!handle) return ''
  const { corners, center, edgeBeside } = starFrame(input)
  const rest = corners[9]
  const isInwards = handle[0] > rest[0]
  const goalOf = (index: number) => (isInwards ? center : edgeBeside(index))
  const distance = (a: Pair, b: Pair) => Math.hypot(a[0] - b[0], a[1] - b[1])
  const share = distance(handle, rest) / (distance(goalOf(9), rest) || 1)
  const moved = corners.map((corner, index): Pair => {
    if (index === 9) return handle
    if (index % 2 === 0) return corner
    const goal = goalOf(index)
    return [corner[0] + share * (goal[0] - corner[0]), corner[1] + share * (goal[1] - corner[1])]
  })
  return pointsToClosedPath(...moved)
}

/** What an ellipse leaves of another one. */
export function moonPath({ w, h, adjusts = [] }: OutlineInput) {
  if (adjusts.length < 5) return ''
  const [, outerCenter, innerCenter, innerRadii, outerRadii] = adjusts.map((adjust): Pair => [
    adjust.scaleX * w,
    adjust.scaleY * h,
  ])
  return ellipse(outerCenter, outerRadii).subtract(ellipse(innerCenter, innerRadii), { insert: false }).pathData
}
