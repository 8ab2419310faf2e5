import type { Point } from './PositionInfo'

interface Corners {
  topLeft: Point
  bottomLeft: Point
  topRight: Point
  bottomRight: Point
}

const plus = (a: Point, b: Point): Point => ({ x: a.x + b.x, y: a.y + b.y })

/** Turns the movement of a rectangular nib into the area that it sweeps. */
export class RectNibPathBuilder {
  private width = 100
  private height = 100

  setRect(width = this.width, height = this.height) {
    this.width = width
    this.height = height
  }

  /** The corners of the nib from its centre. */
  get4Points(degrees: number): Corners {
    const radians = (degrees * Math.PI) / 180
    const [c, s] = [Math.cos(radians), Math.sin(radians)]
    const [hw, hh] = [this.width / 2, this.height / 2]
    return {
      topLeft: { x: -hw * c - hh * s, y: -hh * c + hw * s },
      bottomLeft: { x: -hw * c + hh * s, y: hh * c + hw * s },
      topRight: { x: hw * c - hh * s, y: -hh * c - hw * s },
      bottomRight: { x: hw * c + hh * s, y: hh * c - hw * s },
    }
  }

  /** The closed outline of the nib at each point. */
  getRectPaths(points: Point[], degrees = 0): string[] {
    const { topLeft, topRight, bottomRight, bottomLeft } = this.get4Points(degrees)
    return points.map((point) => {
      const outline = [topLeft, topRight, bottomRight, bottomLeft].map((corner) => plus(point, corner))
      return `M ${outline.map(({ x, y }) => `${x} ${y}`).join(' L ')} Z`
    })
  }

  /** Five closed paths that cover the area together: what each side of the nib sweeps, and the nib at the start. */
  getPath(points: Point[], degrees = 0): string[] {
    const { topLeft, bottomLeft, topRight, bottomRight } = this.get4Points(degrees)
    const sides = [
      [topLeft, bottomLeft],
      [topLeft, topRight],
      [topRight, bottomRight],
      [bottomLeft, bottomRight],
    ]
    return [...sides.map(([p, q]) => this.sweep(points, p, q)), ...this.getRectPaths(points.slice(0, 1), degrees)]
  }

  linePath(points: Point[]): string {
    return points
      .map(({ x, y }, index) => `${index === 1 ? 'L' : ''}${x} ${y} `)
      .join('')
      .replace(/^/, 'M')
  }

  /** All bands wind the same way, or they would cut holes into one another. */
  private sweep(points: Point[], p: Point, q: Point): string {
    const [first, last] = [points[0], points.at(-1)!].map((point) => plus(point, p))
    const opposite = plus(points.at(-1)!, q)
    const turn = (last.x - first.x) * (opposite.y - first.y) - (last.y - first.y) * (opposite.x - first.x)
    const [there, back] = turn < 0 ? [q, p] : [p, q]
    const forward = this.linePath(points.map((point) => plus(point, there)))
    const backward = this.linePath(points.toReversed().map((point) => plus(point, back)))
    return `${forward}${backward.replace('M', 'L')}Z`
  }
}
