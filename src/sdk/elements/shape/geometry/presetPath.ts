/*
 * Computes the path data of preset outlines from the size of the box and the adjusts. The entry
 * point at the end picks a generator by geometry type and wraps it for mirroring, so the
 * generators themselves draw the unmirrored form and ignore the mirror flag. Adjusts are found by
 * id and hold fractions of the width, the height or the smaller side. Where one is missing, some
 * generators return an empty path and others count it as 0 or draw a plainer form.
 */
import paper from '../../../kernel/base/paper'
import { buildPathString } from '../../../kernel/utils/paths'
import { degree2Radians } from '../../../kernel/utils/rotation'
import {
  findAdjust,
  mirrorable,
  pointsToClosedPath,
  roundedRectangle,
  smallerSide,
  type OutlineGenerator,
  type OutlineInput,
  type Pair,
} from './outlinePaths'

const cos = (degrees: number) => Math.cos(degree2Radians(degrees))
const sin = (degrees: number) => Math.sin(degree2Radians(degrees))

function circlePath({ w, h }: OutlineInput) {
  // Two arcs are needed, since an arc that ends where it starts draws nothing.
  const half = (y: number) => ['A', w / 2, h / 2, 0, 1, 1, w / 2, y] as [string, ...number[]]
  return buildPathString([['M', w / 2, 0], half(h), half(0), ['Z']])
}

/** Fills its box. */
function pentagonPath({ w, h }: OutlineInput) {
  // In a regular pentagon with diagonal w, this is the side: 61.8 for a width of 100, which puts
  // the lower corners at 80.9 and 19.1.
  const side = w / (2 * cos(36))
  const shoulder = ((side * cos(46)) / w) * h
  return pointsToClosedPath([w / 2, 0], [w, shoulder], [(w + side) / 2, h], [(w - side) / 2, h], [0, shoulder])
}

function starPath({ w, h }: OutlineInput) {
  const side = w / (2 * cos(36))
  const arm = ((side * cos(51)) / w) * h
  // Inner corners lie 72 degrees apart around a point at 11/20 of the height. The sine is
  // subtracted because y grows downwards: inner(54) is about (0.647w, 0.348h).
  const inner = (degrees: number): Pair => [w / 2 + (cos(degrees) / 4) * w, (11 / 20) * h - (sin(degrees) / 4) * h]
  return pointsToClosedPath(
    [w / 2, 0],
    inner(54),
    [w, arm],
    inner(-18),
    [(w + side) / 2, h],
    inner(-90),
    [(w - side) / 2, h],
    inner(198),
    [0, arm],
    inner(126),
  )
}

export function roundRectanglePath({ w, h, adjusts }: OutlineInput) {
  // In a box of 200 by 100, a scaleX of 0.25 gives a radius of 25. Without the adjust the corners
  // are square.
  const radius = Math.round((findAdjust(adjusts, '0')?.scaleX ?? 0) * smallerSide(w, h))
  return roundedRectangle(w, h, radius).pathData
}

export function rhomboidPath({ w, h, adjusts }: OutlineInput) {
  const slant = findAdjust(adjusts, '0')?.scaleX
  // With a slant of 0.25 and a width of 200, the upper edge runs from 50 to 200 and the lower one
  // from 0 to 150.
  return slant === undefined ? '' : pointsToClosedPath([slant * w, 0], [w, 0], [w - slant * w, h], [0, h])
}

export function trapezoidPath({ w, h, adjusts }: OutlineInput) {
  const slant = findAdjust(adjusts, '0')?.scaleX
  // The slant is taken off both ends of the upper edge, so above 0.5 its corners change sides.
  return slant === undefined ? '' : pointsToClosedPath([slant * w, 0], [w - slant * w, 0], [w, h], [0, h])
}

/** A speech bubble: the body with a tail that starts in its middle. */
function bubblePath(body: paper.Path, { w, h }: OutlineInput, tip: Pair) {
  const base: Pair[] =
    tip[1] === 0
      ? [
          [w / 2, h / 4],
          [w / 2, (3 * h) / 4],
        ]
      : [
          [w / 4, h / 2],
          [(3 * w) / 4, h / 2],
        ]
  // Uniting drops the tail's edges inside the body, which leaves one outline. insert: false keeps
  // the result out of the paper project.
  return body.unite(new paper.Path(pointsToClosedPath(tip, ...base)), { insert: false }).pathData
}

export function circleBubblePath(input: OutlineInput) {
  const tip = findAdjust(input.adjusts, '0')
  const body = new paper.Path(circlePath(input))
  // The tip may lie outside the box, with fractions below 0 or above 1.
  return tip ? bubblePath(body, input, [tip.scaleX * input.w, tip.scaleY * input.h]) : body.pathData
}

export function rectangleBubblePath(input: OutlineInput) {
  const { w, h, adjusts } = input
  const tip = findAdjust(adjusts, '1')
  // Here adjust "0" is the corner radius and "1" the tip, unlike in the circle bubble, where "0"
  // is the tip.
  const body = roundedRectangle(w, h, Math.round((findAdjust(adjusts, '0')?.scaleX ?? 0) * smallerSide(w, h)))
  return tip ? bubblePath(body, input, [tip.scaleX * w, tip.scaleY * h]) : body.pathData
}

/** A pole on the left with a pennant. */
export function flagPoints({ w, h, adjusts }: OutlineInput): Pair[] {
  const tip = findAdjust(adjusts, '3')
  // No points become an empty path in flagPath.
  if (!tip) return []
  const pole = (7 / 96) * w
  // Only the tip's height is adjustable; its x is the right edge. For h = 120 and scaleY 0.25 the
  // tip is at 30 and the pennant meets the pole at 10 and 50.
  const tipY = tip.scaleY * h
  return [
    [0, 0],
    [pole, 0],
    [pole, tipY - h / 6],
    [w, tipY],
    [pole, tipY + h / 6],
    [pole, h],
    [0, h],
  ]
}

export const flagPath = (input: OutlineInput) => pointsToClosedPath(...flagPoints(input))

export function arrowEndPath({ w, h, adjusts }: OutlineInput) {
  if (!adjusts) return ''
  // This is the gap above and below the shaft, not its thickness: 0.25 of a height of 100 leaves a
  // shaft from 25 to 75.
  const shaft = (findAdjust(adjusts, '0')?.scaleY ?? 0) * h
  // The limit keeps a head that is longer than the box from starting left of it.
  const neck = Math.max(0, w - (findAdjust(adjusts, '2')?.scaleX ?? 0) * smallerSide(w, h))
  return pointsToClosedPath(
    [0, shaft],
    [neck, shaft],
    [neck, 0],
    [w, h / 2],
    [neck, h],
    [neck, h - shaft],
    [0, h - shaft],
  )
}

export function arrowStartEndPath({ w, h, adjusts }: OutlineInput) {
  if (!adjusts) return ''
  // Both heads have this length, so they stay apart only while it is below half the width.
  const head = (findAdjust(adjusts, '1')?.scaleX ?? 0) * smallerSide(w, h)
  const shaft = (findAdjust(adjusts, '3')?.scaleY ?? 0) * h
  return pointsToClosedPath(
    [head, 0],
    [head, shaft],
    [w - head, shaft],
    [w - head, 0],
    [w, h / 2],
    [w - head, h],
    [w - head, h - shaft],
    [head, h - shaft],
    [head, h],
    [0, h / 2],
  )
}

/** An arrow with a notched tail. */
export function arrowSwallowPath({ w, h, adjusts }: OutlineInput) {
  if (!adjusts) return ''
  const shaft = (findAdjust(adjusts, '2')?.scaleY ?? 0) * h
  // The neck never lies left of 0.15w, where the tail ends; otherwise the outline would run back
  // over itself.
  const neck = Math.max(0.15 * w, w - (findAdjust(adjusts, '4')?.scaleX ?? 0) * smallerSide(w, h))
  return pointsToClosedPath(
    [0, shaft / 3],
    [0.1 * w, shaft / 3],
    [0.15 * w, shaft],
    [neck, shaft],
    [neck, 0],
    [w, h / 2],
    [neck, h],
    [neck, h - shaft],
    [0.15 * w, h - shaft],
    [0.1 * w, h - shaft / 3],
    [0, h - shaft / 3],
    [0.05 * w, h / 2],
  )
}

/** Open, as is the brace: they are never filled. */
export function bracketPath({ w, h, adjusts }: OutlineInput) {
  const adjust = findAdjust(adjusts, '0')
  if (!adjust) return ''
  // The arcs are w wide and r high. The straight part between them needs r to be at most h / 2.
  const r = adjust.scaleY * smallerSide(w, h)
  return buildPathString([
    ['M', w, 0],
    ['A', w, r, 0, 0, 0, 0, r],
    ['L', 0, h - r],
    ['A', w, r, 0, 0, 0, w, h],
  ])
}

export function bracePath({ w, h, adjusts }: OutlineInput) {
  const adjust = findAdjust(adjusts, '0')
  if (!adjust) return ''
  // Four arcs share the height, so r should not exceed h / 4. With h = 100 and r = 10 the straight
  // parts run from 10 to 40 and from 60 to 90, around the point at 50.
  const r = adjust.scaleY * smallerSide(w, h)
  const bend = (sweep: number, x: number, y: number) => ['A', w / 2, r, 0, 0, sweep, x, y] as [string, ...number[]]
  return buildPathString([
    ['M', w, 0],
    bend(0, w / 2, r),
    ['L', w / 2, h / 2 - r],
    bend(1, 0, h / 2),
    bend(1, w / 2, h / 2 + r),
    ['L', w / 2, h - r],
    bend(0, w, h),
  ])
}

const generators: Record<string, OutlineGenerator> = {
  Bracket: bracketPath,
  Brace: bracePath,
  Rectangle: ({ w, h }) => pointsToClosedPath([0, 0], [w, 0], [w, h], [0, h]),
  RoundRectangle: roundRectanglePath,
  Circle: circlePath,
  // The adjust must exist, but its value is not read here, nor in the plain triangle below.
  RightTriangle: ({ w, h, adjusts }) => (findAdjust(adjusts, '0') ? pointsToClosedPath([0, 0], [w, h], [0, h]) : ''),
  Triangle: ({ w, h, adjusts }) => (findAdjust(adjusts, '0') ? pointsToClosedPath([w / 2, 0], [w, h], [0, h]) : ''),
  Rhomboid: rhomboidPath,
  Rhombus: ({ w, h }) => pointsToClosedPath([w / 2, 0], [w, h / 2], [w / 2, h], [0, h / 2]),
  Trapezoid: trapezoidPath,
  Polygon: pentagonPath,
  Star: starPath,
  CircleBubble: circleBubblePath,
  RectangleBubble: rectangleBubblePath,
  Flag: flagPath,
  ArrowEnd: arrowEndPath,
  ArrowStartEnd: arrowStartEndPath,
  ArrowSwallow: arrowSwallowPath,
}

/** The outline of a preset that was stored without one. */
export function generatePresetPath(geometryType: string, input: OutlineInput): string {
  // The index type hides that an unknown name yields undefined, hence the check.
  const generate = generators[geometryType]
  if (!generate) throw new Error(`path generator not found, geometryType is ${geometryType}`)
  // For a mirrored rhomboid stored with 0.8, the generator gets 0.2 and its path is then flipped.
  return mirrorable(generate)(input)
}
