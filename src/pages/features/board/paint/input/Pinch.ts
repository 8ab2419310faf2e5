import type { Point } from '../geometry/Point'

export interface PinchStep {
  centerPoint: Point
  /** How much further apart the fingers are than at the last step. */
  deltaScale: number
  deltaX: number
  deltaY: number
}

/** Smaller changes wait until they add up: the canvas takes hundredths. */
const smallestZoom = 0.005

/** Two fingers that zoom and move the view. Points lie in the view. */
export class Pinch {
  private last: { center: Point; distance: number }

  constructor(private readonly fingers: Map<number, Point>) {
    this.last = this.measure()
  }

  move(finger: number, place: Point): PinchStep | undefined {
    if (!this.fingers.has(finger)) return undefined
    this.fingers.set(finger, place)
    const { last } = this
    const { center, distance } = this.measure()
    const scale = distance / (last.distance || 1)
    const isZoom = Math.abs(scale - 1) >= smallestZoom
    this.last = { center, distance: isZoom ? distance : last.distance }
    return {
      centerPoint: center,
      deltaScale: isZoom ? scale : 1,
      deltaX: center.x - last.center.x,
      deltaY: center.y - last.center.y,
    }
  }

  has = (finger: number) => this.fingers.has(finger)

  private measure() {
    const [a, b] = this.fingers.values()
    return { center: { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 }, distance: Math.hypot(a.x - b.x, a.y - b.y) }
  }
}
