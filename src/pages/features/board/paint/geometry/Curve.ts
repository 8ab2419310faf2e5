import type { PathCommand } from '../data/PaintRecord'
import { type Box, boxAround } from './Box'
import { type Matrix, type Point, mapPoint } from './Point'

/** A piece of a stroke: a line, or a quadratic curve. */
export interface Curve {
  from: Point
  control?: Point
  to: Point
  /** Holds the curve, maybe with some air. */
  box: Box
  /** The pen was put down here. */
  isStart: boolean
}

/** A cubic curve becomes this many quadratic ones. */
const piecesOfCubic = 4

const mix = (a: Point, b: Point, t: number): Point => ({ x: a.x + (b.x - a.x) * t, y: a.y + (b.y - a.y) * t })

/** The curves of path data, moved by a matrix. */
export function toCurves(path: readonly PathCommand[], matrix: Matrix): Curve[] {
  const curves: Curve[] = []
  let start: Point = { x: 0, y: 0 }
  let from = start
  let isStart = true
  const add = (to: Point, control?: Point) => {
    curves.push({ from, control, to, box: boxAround(control ? [from, control, to] : [from, to]), isStart })
    from = to
    isStart = false
  }

  for (const [letter, ...numbers] of path) {
    const points: Point[] = []
    for (let i = 0; i < numbers.length; i += 2) points.push(mapPoint({ x: numbers[i], y: numbers[i + 1] }, matrix))
    if (letter === 'M') {
      start = from = points[0]
      isStart = true
    } else if (letter === 'L') add(points[0])
    else if (letter === 'Q') add(points[1], points[0])
    else if (letter === 'C') addCubic(from, points, add)
    else if (letter === 'Z') add(start)
  }
  return curves
}

function addCubic(from: Point, [first, second, to]: Point[], add: (to: Point, control: Point) => void) {
  /** The curve's own "polar form": a point for t = u = v, a control point otherwise. */
  const at = (t: number, u: number, v: number) => {
    const [a, b, c] = [mix(from, first, t), mix(first, second, t), mix(second, to, t)]
    return mix(mix(a, b, u), mix(b, c, u), v)
  }
  for (let piece = 0; piece < piecesOfCubic; piece++) {
    const [t, u] = [piece / piecesOfCubic, (piece + 1) / piecesOfCubic]
    const middle = mix(at(t, t, u), at(t, u, u), 0.5)
    // Half way between the controls, drawn out as far as a single control has to lie.
    const chord = mix(at(t, t, t), at(u, u, u), 0.5)
    add(at(u, u, u), mix(chord, middle, 1.5))
  }
}

export function pointOn({ from, control, to }: Curve, t: number): Point {
  return control ? mix(mix(from, control, t), mix(control, to, t), t) : mix(from, to, t)
}

/** The part of a curve between two of its points, as a path command. */
export function commandBetween(curve: Curve, start: number, end: number): PathCommand {
  const { from, control, to } = curve
  const { x, y } = pointOn(curve, end)
  if (!control) return ['L', x, y]
  const middle = mix(mix(from, control, start), mix(control, to, start), end)
  return ['Q', middle.x, middle.y, x, y]
}
