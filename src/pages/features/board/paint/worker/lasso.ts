import type { PathCommand } from '../data/PaintRecord'
import { type Box, boxAround, boxesMeet } from '../geometry/Box'
import { type Curve, pointOn, toCurves } from '../geometry/Curve'
import type { Point } from '../geometry/Point'

/** How far apart points of a curve are tested, in pixels. */
const testStep = 4

export interface Lasso {
  corners: Point[]
  box: Box
}

const identity = [1, 0, 0, 1, 0, 0]

function pointsOn(curve: Curve): Point[] {
  const { left, top, right, bottom } = curve.box
  const steps = Math.max(1, Math.ceil(Math.hypot(right - left, bottom - top) / testStep))
  return Array.from({ length: steps }, (_, step) => pointOn(curve, (step + 1) / steps))
}

/** The closed line around a selection. */
export function createLasso(path: readonly PathCommand[]): Lasso {
  const corners = toCurves(path, identity).flatMap(pointsOn)
  return { corners, box: boxAround(corners) }
}

function isInside({ corners }: Lasso, { x, y }: Point): boolean {
  let isIn = false
  let before = corners.at(-1)
  for (const corner of corners) {
    const crossesRow = corner.y > y !== before!.y > y
    if (crossesRow && x < corner.x + ((before!.x - corner.x) * (y - corner.y)) / (before!.y - corner.y)) isIn = !isIn
    before = corner
  }
  return isIn
}

/** A stroke is taken when the lasso holds any part of it. */
export const takes = (lasso: Lasso, { curves, box }: { curves: Curve[]; box: Box }): boolean =>
  boxesMeet(lasso.box, box) &&
  curves.some((curve) => boxesMeet(lasso.box, curve.box) && pointsOn(curve).some((point) => isInside(lasso, point)))
