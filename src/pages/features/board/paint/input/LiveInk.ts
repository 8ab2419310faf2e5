/*
 * Keeps the trails of all strokes in progress and redraws only the area that a change touches.
 * Trails can cross, so each redraw goes through all of them, not just the one that changed.
 */
import type { Box } from '../geometry/Box'
import type { Point } from '../geometry/Point'
import type { PaintLayer } from '../layer/PaintLayer'
import type { PenTrail } from './PenTrail'

/** Shows on the top canvas what pointers are drawing right now. */
export class LiveInk {
  private readonly trails = new Set<PenTrail>()

  constructor(private readonly layer: PaintLayer) {}

  start(trail: PenTrail) {
    this.trails.add(trail)
    this.draw(trail.area)
  }

  extend(trail: PenTrail, points: Point[]) {
    this.draw(trail.add(points))
  }

  remove(trail: PenTrail) {
    // Taken out before the redraw, or the trail would be painted again.
    this.trails.delete(trail)
    this.draw(trail.area)
  }

  private draw(area: Box) {
    this.layer.redrawArea(this.layer.contextTop, area, (context) => {
      for (const trail of this.trails) trail.draw(context, area)
    })
  }
}
