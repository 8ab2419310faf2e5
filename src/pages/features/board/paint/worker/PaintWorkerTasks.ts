/*
 * Answers the messages of the page from a map of strokes by key. Data messages fill or shrink the
 * map, a lasso only reads it, and an erase takes the strokes it cuts out of it. A stroke must
 * therefore be sent before the erase or lasso that should find it, and the pieces of a cut are
 * known here only after the page has sent them back.
 */
import type { PaintRecord } from '../data/PaintRecord'
import { type Box, joinBoxes } from '../geometry/Box'
import { type Curve, toCurves } from '../geometry/Curve'
import type { Matrix } from '../geometry/Point'
import type { ErasePath } from '../ErasePath'
import { convexArea } from './convexArea'
import { eraseStroke } from './eraseStroke'
import { createLasso, takes } from './lasso'
import type { CutStroke, PaintWorkerAnswer, PaintWorkerMessage } from './PaintWorkerMessage'

interface KnownStroke {
  record: PaintRecord
  /** In the scene. */
  curves: Curve[]
  box: Box
  /** As wide as it looks, also after it was scaled. */
  strokeWidth: number
}

/** The geometry of one canvas, done on a copy of its strokes. */
export class PaintWorkerTasks {
  private strokes = new Map<number, KnownStroke>()

  answer({ paint }: PaintWorkerMessage): PaintWorkerAnswer {
    if (paint.type === 'process_move') return { type: paint.type, paint: { productData: this.erase(paint.erasePath) } }
    if (paint.type === 'process_select') {
      const lasso = createLasso(paint.selectPath)
      const taken = [...this.strokes.values()].filter((stroke) => takes(lasso, stroke))
      // The page uses this box for pictures: edges at 50 and 550 become a left of 50 and a width
      // of 500.
      const { left, top, right, bottom } = lasso.box
      return {
        type: paint.type,
        paint: {
          selectKeys: taken.map(({ record }) => record.key),
          selectBoundary: [left, top, right - left, bottom - top],
        },
      }
    }

    if (paint.operate === 'remove') for (const key of paint.objs) this.strokes.delete(key)
    else {
      // A reset also learns the records that came with it, after forgetting the old ones.
      if (paint.operate === 'reset') this.strokes.clear()
      for (const record of paint.objs) this.learn(record)
    }
    return { type: paint.type, paint: {} }
  }

  private learn(record: PaintRecord) {
    // Pictures are no strokes; the page selects them by their boxes.
    if (!record.path || !record.matrix) return
    const curves = toCurves(record.path, record.matrix)
    // A uniform stroke keeps its width under scaling. Otherwise a width of 6 scaled by 2 both ways
    // counts as 12.
    const strokeWidth = record.strokeUniform ? record.strokeWidth : record.strokeWidth * scaleOf(record.matrix)
    this.strokes.set(record.key, { record, curves, box: joinBoxes(curves.map(({ box }) => box)), strokeWidth })
  }

  private erase(erasePath: ErasePath): CutStroke[] {
    const areas = erasePath.map(convexArea)
    const cuts: CutStroke[] = []
    for (const [key, { record, curves, box, strokeWidth }] of this.strokes) {
      const pieces = eraseStroke({ curves, box, radius: strokeWidth / 2 }, areas)
      // Undefined means untouched. A stroke erased as a whole gives an empty list, which passes
      // this check and is reported without segments.
      if (!pieces) continue
      // The pieces come back as new objects.
      this.strokes.delete(key)
      const { id, stroke, strokeDashArray, strokeMiterLimit } = record
      // The pieces lie in the scene and are no longer scaled, so they need the width as it looks,
      // not the one in the record.
      cuts.push({
        operate: 'delete',
        obj: { id, key, stroke, strokeWidth, strokeDashArray, strokeMiterLimit },
        segments: pieces.map((path) => ({ operate: 'add', path })),
      })
    }
    return cuts
  }
}

/**
 * The root of the area factor: 4 across and 1 down gives 2. The absolute value keeps it real for
 * mirrored strokes.
 */
const scaleOf = ([a, b, c, d]: Matrix) => Math.sqrt(Math.abs(a * d - b * c))
