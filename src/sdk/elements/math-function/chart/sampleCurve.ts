import { clamp } from 'lodash-es'
import type { PlotView } from './plotView'

/** Where the curve is broken there is a point without a value. */
export type CurvePoint = [x: number, y: number]

/** Halvings until a step is far smaller than a pixel. */
const precision = 20

/**
 * Points along a curve, `steps` to the width of the view and more where it breaks off: at a pole the curve runs out of
 * the view, at a jump and at the edge of its domain it ends.
 */
export function sampleCurve(f: (x: number) => number, { x: range, y }: PlotView, steps: number): CurvePoint[] {
  const height = y.end - y.start
  const lowest = y.start - height
  const highest = y.end + height
  const points: CurvePoint[] = []
  const add = (x: number, value: number) => points.push([x, isDrawn(value) ? clamp(value, lowest, highest) : NaN])

  let x = range.start
  let value = f(x)
  add(x, value)
  for (let step = 1; step <= steps; step++) {
    const nextX = range.start + ((range.end - range.start) * step) / steps
    const nextValue = f(nextX)
    const mayBreak = isDrawn(value) !== isDrawn(nextValue) || Math.abs(nextValue - value) > height / 100
    const gap = mayBreak && findBreak(f, [x, value], [nextX, nextValue])
    if (gap) {
      const [[leftX, left], [rightX, right]] = gap
      if (isDrawn(left)) add(leftX, left)
      add((leftX + rightX) / 2, NaN)
      if (isDrawn(right)) add(rightX, right)
    }
    add(nextX, nextValue)
    x = nextX
    value = nextValue
  }
  return points
}

const isDrawn = Number.isFinite

/** Closes in on the steepest place between two points. Nothing when the curve goes on through it. */
function findBreak(
  f: (x: number) => number,
  left: CurvePoint,
  right: CurvePoint,
): [CurvePoint, CurvePoint] | undefined {
  let [from, to] = [left, right]
  const jump = Math.abs(right[1] - left[1])
  for (let halving = 0; halving < precision; halving++) {
    const x = (from[0] + to[0]) / 2
    const middle: CurvePoint = [x, f(x)]
    if (isDrawn(from[1]) && isDrawn(to[1]) && !isDrawn(middle[1]))
      return [findBreak(f, from, middle)![0], findBreak(f, middle, to)![1]]
    const isLeft =
      isDrawn(from[1]) === isDrawn(to[1])
        ? Math.abs(middle[1] - from[1]) > Math.abs(to[1] - middle[1])
        : isDrawn(middle[1]) !== isDrawn(from[1])
    if (isLeft) to = middle
    else from = middle
    if (Math.abs(to[1] - from[1]) < jump / 4) return undefined
  }
  return [from, to]
}
