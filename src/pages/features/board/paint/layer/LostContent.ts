import type { PathCommand } from '../data/PaintRecord'
import { type Box, boxesMeet } from '../geometry/Box'
import { type Point, mapPoint } from '../geometry/Point'
import type { PaintLayer } from './PaintLayer'
import { PaintStroke } from './PaintStroke'

const checkAfterMs = 100

/** Machines whose graphics are known to lose what a canvas shows. */
const isAffected = () => /x86|x64|AArch64/i.test(navigator.userAgent)

/** Some displays lose the pixels of a canvas. A point of one stroke tells, and everything is drawn again. */
export class LostContent {
  private timer: ReturnType<typeof setTimeout> | undefined

  constructor(
    private readonly layer: PaintLayer,
    private readonly onLost: () => void,
  ) {}

  openRequestRenderCheck() {
    if (!isAffected()) return
    clearTimeout(this.timer)
    this.timer = setTimeout(() => this.requestCheckImageData(), checkAfterMs)
  }

  dispose() {
    clearTimeout(this.timer)
  }

  requestCheckImageData(): boolean {
    const point = this.layer.objects.length > 1 && this.findPoint()
    if (!point || !this.isEmptyAt(point)) return false
    this.onLost()
    this.layer.requestRenderAll()
    return true
  }

  /** A point of the view that ink covers. */
  private findPoint(): Point | undefined {
    const { tl, br } = this.layer.calcViewportBoundaries()
    const view: Box = { left: tl.x, top: tl.y, right: br.x, bottom: br.y }
    for (const stroke of this.layer.objects.toReversed()) {
      if (!(stroke instanceof PaintStroke)) continue
      const { commands, matrix } = stroke
      const candidates = [commands[0], commands[commands.length >> 1], commands.at(-1)!].map((command) =>
        mapPoint(endOf(command), matrix),
      )
      const seen = candidates.find(({ x, y }) => boxesMeet({ left: x, right: x, top: y, bottom: y }, view))
      if (seen) return mapPoint(seen, this.layer.viewportTransform)
    }
    return undefined
  }

  private isEmptyAt({ x, y }: Point): boolean {
    const scale = this.layer.getRetinaScaling()
    try {
      const [red, green, blue] = this.layer.contextContainer.getImageData(x * scale, y * scale, 1, 1).data
      return !red && !green && !blue
    } catch {
      // Pictures of other sites forbid to read the canvas. Then nobody can tell.
      return false
    }
  }
}

function endOf(command: PathCommand): Point {
  const [x, y] = command.slice(-2) as number[]
  return { x, y }
}
