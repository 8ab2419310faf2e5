import type { PathCommand } from '../data/PaintRecord'
import { type Matrix, mapPoint } from '../geometry/Point'
import { PaintStroke, type StrokeOptions } from './PaintStroke'

/** Path data moved by a matrix. */
export const mapPath = (path: readonly PathCommand[], matrix: Matrix): PathCommand[] =>
  path.map(([letter, ...numbers]) => {
    const moved: PathCommand = [letter]
    for (let i = 0; i < numbers.length; i += 2) {
      const { x, y } = mapPoint({ x: numbers[i], y: numbers[i + 1] }, matrix)
      moved.push(x, y)
    }
    return moved
  })

/** A stroke's look, for another stroke whose path lies in the scene already. */
export function styleInScene(stroke: PaintStroke): StrokeOptions {
  const { id, strokeDashArray, strokeMiterLimit, strokeUniform } = stroke
  const [a, b, c, d] = stroke.matrix
  const strokeWidth = stroke.strokeWidth! * (strokeUniform ? 1 : Math.sqrt(Math.abs(a * d - b * c)))
  return { id, stroke: stroke.stroke as string, strokeWidth, strokeDashArray, strokeMiterLimit }
}
