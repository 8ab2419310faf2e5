import type { PathCommand } from '../data/PaintRecord'
import { type Box, boxAround, boxesMeet, growBox, joinBoxes } from '../geometry/Box'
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

/** Curves are looked up by the area around so many of them. */
const runLength = 16

/** Curves that follow each other, and the area they cover. */
interface Run {
  start: Point
  curves: PathCommand[]
  box: Box
}

/** A smooth line through the points that a pointer reports. */
export class PenTrail {
  private readonly runs: Run[]
  /** The curves are final up to here; from here a straight line leads to the last point. */
  private end: Point
  private last: Point

  constructor(
    private readonly start: Point,
    private readonly ink: Ink,
  ) {
    this.runs = [this.newRun(start)]
    this.end = start
    this.last = start
  }

  /** The area that the line covers. */
  get area(): Box {
    return joinBoxes([this.around([this.end, this.last]), ...this.runs.map(({ box }) => box)])
  }

  /** Returns the area that looks different now. */
  add(points: Point[]): Box {
    const changed = [this.end, this.last]
    for (const point of points) {
      const { last } = this
      if (Math.hypot(point.x - last.x, point.y - last.y) < shortestStep) continue
      if (last !== this.end) this.curveTo(half(last, point))
      this.last = point
      changed.push(point)
    }
    return this.around(changed)
  }

  /** Draws what lies in an area. However long the line gets, its newest part takes no longer to draw. */
  draw(context: CanvasRenderingContext2D, area: Box) {
    context.strokeStyle = this.ink.style
    context.lineWidth = this.ink.width
    context.lineCap = 'round'
    context.lineJoin = 'round'
    context.beginPath()
    let isJoined = false
    for (const { start, curves, box } of this.runs) {
      const isNear = boxesMeet(box, area)
      if (isNear) {
        if (!isJoined) context.moveTo(start.x, start.y)
        for (const [, controlX, controlY, x, y] of curves) context.quadraticCurveTo(controlX, controlY, x, y)
      }
      isJoined = isNear
    }
    if (!isJoined) context.moveTo(this.end.x, this.end.y)
    context.lineTo(...this.tip)
    context.stroke()
  }

  toPath(): PathCommand[] {
    return [['M', this.start.x, this.start.y], ...this.runs.flatMap(({ curves }) => curves), ['L', ...this.tip]]
  }

  private curveTo(end: Point) {
    const { last } = this
    let run = this.runs.at(-1)!
    if (run.curves.length === runLength) this.runs.push((run = this.newRun(this.end)))
    run.curves.push(['Q', last.x, last.y, end.x, end.y])
    run.box = joinBoxes([run.box, this.around([last, end])])
    this.end = end
  }

  private newRun = (start: Point): Run => ({ start, curves: [], box: this.around([start]) })

  private get tip(): [x: number, y: number] {
    const { x, y } = this.last
    return [this.last === this.start ? x + dotLength : x, y]
  }

  private around(points: Point[]) {
    return growBox(boxAround(points), this.ink.width / 2)
  }
}
