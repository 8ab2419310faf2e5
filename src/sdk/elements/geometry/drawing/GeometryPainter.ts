import { getPointDistance } from '../../../kernel/base/paperGeometry'
import type { Point } from '../../../kernel/base/PositionInfo'

/** Closer points are one, slide units. */
const MIN_SIDE = 5

/** What the tip beside the pointer tells of the side being drawn. Degrees and slide units. */
export type Measures = { angle: number; length: number } | { radius: number }

/**
 * A figure that is being drawn, in slide units. Its points are set either by dragging or by clicks: a click at the first
 * point leaves the figure waiting for more.
 */
export abstract class GeometryPainter {
  readonly keyPoints: Point[] = []
  protected isWaiting = false

  press(point: Point) {
    if (!this.isWaiting) this.keyPoints.push(point)
  }

  /** Answers whether the figure is complete. */
  abstract release(point: Point, hasMoved: boolean): boolean

  /** Draws what there is, and the side to the pointer. */
  abstract paint(context: CanvasRenderingContext2D, pointer: Point): Measures

  protected isNewPoint(point: Point): boolean {
    return getPointDistance(point, this.keyPoints.at(-1)!) > MIN_SIDE
  }
}
