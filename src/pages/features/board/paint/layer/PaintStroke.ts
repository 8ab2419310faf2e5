import { fabric } from 'fabric'
import type { PaintRecord, PathCommand } from '../data/PaintRecord'
import { boxAround } from '../geometry/Box'
import type { Matrix, Point } from '../geometry/Point'
import { newObjectId, newObjectKey, type PaintObject } from './PaintObject'

export type StrokeOptions = Partial<
  Pick<PaintRecord, 'id' | 'stroke' | 'strokeWidth' | 'strokeDashArray' | 'strokeMiterLimit' | 'angle'>
>

/** A pen stroke. Unlike the library's own path it keeps no picture of itself and knows its exact size. */
export class PaintStroke extends fabric.Path implements PaintObject {
  declare id: string
  declare isProcessed: boolean
  readonly key: number
  private record: PaintRecord | undefined

  constructor(path: PathCommand[] | string, options: StrokeOptions = {}) {
    super(path as never, options as fabric.IPathOptions)
    this.id = options.id ?? newObjectId()
    this.key = newObjectKey()
  }

  get commands(): PathCommand[] {
    return this.path as unknown as PathCommand[]
  }

  /** From the path's own coordinates to the scene, also while the stroke is part of a selection. */
  get matrix(): Matrix {
    const { x, y } = this.pathOffset
    return fabric.util.multiplyTransformMatrices(this.calcTransformMatrix(), [1, 0, 0, 1, -x, -y])
  }

  /** Every change of place, shape or style passes here. */
  _set(key: string, value: unknown) {
    this.record = undefined
    this.isProcessed = false
    return super._set(key, value)
  }

  toRecord(): PaintRecord {
    return (this.record ??= {
      ...(fabric.Object.prototype.toObject.call(this, ['id']) as PaintRecord),
      path: this.commands,
      key: this.key,
      matrix: this.matrix,
    })
  }

  /** Path data in commands is used as it is: copying the commands of a full page would take longer than drawing it. */
  _setPath(path: PathCommand[] | string, options: object) {
    if (typeof path === 'string') return super._setPath(path, options)
    this.path = path as never
    fabric.Polyline.prototype._setPositionDimensions.call(this, options)
  }

  _calcDimensions() {
    const { left, top, right, bottom } = boxAround(outermostPoints(this.commands))
    return { left, top, width: right - left, height: bottom - top }
  }
}

Object.assign(PaintStroke.prototype, {
  objectCaching: false,
  fill: null,
  stroke: '#fff',
  strokeWidth: 1,
  strokeLineCap: 'round',
  strokeLineJoin: 'round',
  strokeMiterLimit: 10,
})

/** The ends of all lines and curves, and the points where curves turn back. */
function* outermostPoints(path: PathCommand[]): Generator<Point> {
  let x = 0
  let y = 0
  for (const [letter, ...numbers] of path) {
    if (letter === 'Z') continue
    const from = { x, y }
    ;[x, y] = numbers.slice(-2)
    yield { x, y }
    if (letter === 'Q') {
      const [controlX, controlY] = numbers
      for (const t of [turnOf(from.x, controlX, x), turnOf(from.y, controlY, y)])
        if (t > 0 && t < 1) yield { x: along(from.x, controlX, x, t), y: along(from.y, controlY, y, t) }
    } else if (letter === 'C') {
      const [x1, y1, x2, y2] = numbers
      const bounds = fabric.util.getBoundsOfCurve(from.x, from.y, x1, y1, x2, y2, x, y)
      yield* bounds
    }
  }
}

/** Where between 0 and 1 a curve changes its direction along one axis. */
const turnOf = (from: number, control: number, to: number) => (from - control) / (from - 2 * control + to)

const along = (from: number, control: number, to: number, t: number) =>
  (1 - t) * (1 - t) * from + 2 * t * (1 - t) * control + t * t * to
