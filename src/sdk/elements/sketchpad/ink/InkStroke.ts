import type { Point } from '../../../kernel/base/PositionInfo'
import { uuid } from '../../../kernel/utils/uuid'
import type { InkChunk, InkPaintType, InkStyle } from './inkRecords'
import { paintInkChunk } from './paintInkChunk'

/** A line under way. What comes in is painted at once. */
export class InkStroke {
  readonly id = uuid()
  private readonly points: Point[] = []

  constructor(
    readonly style: InkStyle,
    private readonly paintType: InkPaintType,
  ) {}

  add(context: CanvasRenderingContext2D, point: Point, isEnd = false) {
    this.points.push(point)
    this.paint(context, this.points.length - 1, isEnd)
  }

  /** On a canvas that was cleared in the meantime. */
  repaint(context: CanvasRenderingContext2D) {
    this.paint(context, 0, false)
  }

  toChunk(): InkChunk {
    return { lId: this.id, points: this.points, isEnd: true }
  }

  private paint(context: CanvasRenderingContext2D, from: number, isEnd: boolean) {
    paintInkChunk(context, this.paintType, { allPoints: this.points, from, isEnd, style: this.style })
  }
}
