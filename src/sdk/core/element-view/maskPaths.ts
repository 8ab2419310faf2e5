import paper from '../../kernel/base/paper'
import type { Size } from '../../kernel/base/PositionInfo'

/** How much wider and higher something became. */
export interface Scale {
  x: number
  y: number
}

/** Clockwise, like the paths of the eraser: outlines of opposite direction would cancel one another. */
export function boxPath({ width, height }: Size): string {
  return `M0,0 L${width},0 L${width},${height} L0,${height}Z`
}

/** The element without its masked regions. */
export function pathOutsideRegions(size: Size, regions: readonly string[]): string {
  let rest: paper.PathItem = new paper.CompoundPath(boxPath(size))
  for (const region of regions) rest = rest.subtract(new paper.CompoundPath(region))
  return rest.reorient(true, true).pathData
}

export function scalePath(path: string, { x, y }: Scale): string {
  if (path.trim() === '') return path
  const shape = new paper.CompoundPath(path)
  shape.scale(x, y, new paper.Point(0, 0))
  return shape.pathData
}

/** Regions that only touch the clip are still hidden. */
const SHRINKING = 0.9999

/** Tells which regions are still wholly hidden, while the clip path grows at its end with every move of the eraser. */
export class HiddenRegions {
  private seenPath = ''
  private regions?: readonly string[]
  private hidden: { path: string; shape: paper.PathItem }[] = []

  find(regions: readonly string[], clipPath: string): string[] {
    if (this.regions?.join() !== regions.join() || !clipPath.startsWith(this.seenPath)) this.restart(regions)
    const added = clipPath.slice(this.seenPath.length)
    this.seenPath = clipPath
    if (added.trim() && this.hidden.length > 0) {
      const shown = new paper.CompoundPath(added)
      this.hidden = this.hidden.filter(({ shape }) => !overlap(shape, shown))
    }
    return this.hidden.map(({ path }) => path)
  }

  private restart(regions: readonly string[]) {
    this.regions = regions
    this.seenPath = ''
    this.hidden = regions.map((path) => {
      const shape = new paper.CompoundPath(path)
      shape.scale(SHRINKING)
      return { path, shape }
    })
  }
}

function overlap(a: paper.PathItem, b: paper.PathItem): boolean {
  return a.bounds.intersects(b.bounds) && !a.intersect(b).isEmpty()
}
