import type { PathCommand } from '../data/PaintRecord'
import { type Box, boxAround, growBox, joinBoxes } from '../geometry/Box'
import type { Point } from '../geometry/Point'

/** Points nearer to the last one than this add nothing to see, only length. */
const shortestStep = 0.5

/** A canvas draws no line without a length, and so no dot. */
const dotLength = 0.01

interface Ink {
  style: string | CanvasPattern
  width: number
}

const half = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 })

/** A smooth line through the points that a pointer reports. */
export class PenTrail {
  private readonly path = new Path2D()
  private readonly commands: PathCommand[]
  /** The curves are final up to here; from here a straight line leads to the last point. */
  private end: Point
  private last: Point
  private box: Box

  constructor(
    start: Point,
    private readonly ink: Ink,
  ) {
    this.commands = [['M', start.x, start.y]]
    this.path.moveTo(start.x, start.y)
    this.end = start
    this.last = start
    this.box = this.around([start])
  }

  /** The area that the line covers. */
  get area(): Box {
    return this.box
  }

  /** Returns the area that looks different now. */
  add(points: Point[]): Box {
    const changed = [this.end, this.last]
    for (const point of points) {
      const { end, last } = this
      if (Math.hypot(point.x - last.x, point.y - last.y) < shortestStep) continue
      if (last !== end) {
        this.end = half(last, point)
        this.commands.push(['Q', last.x, last.y, this.end.x, this.end.y])
        this.path.quadraticCurveTo(last.x, last.y, this.end.x, this.end.y)
      }
      this.last = point
      changed.push(point)
    }
    const area = this.around(changed)
    this.box = joinBoxes([this.box, area])
    return area
  }

  draw(context: CanvasRenderingContext2D) {
    const path = new Path2D(this.path)
    path.lineTo(this.tip.x, this.tip.y)
    context.strokeStyle = this.ink.style
    context.lineWidth = this.ink.width
    context.lineCap = 'round'
    context.lineJoin = 'round'
    context.stroke(path)
  }

  toPath(): PathCommand[] {
    return [...this.commands, ['L', this.tip.x, this.tip.y]]
  }

  private get tip(): Point {
    const { x, y } = this.last
    return this.commands.length === 1 && this.last === this.end ? { x: x + dotLength, y } : { x, y }
  }

  private around = (points: Point[]) => growBox(boxAround(points), this.ink.width / 2)
}
