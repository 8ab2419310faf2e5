import paper from '../../../kernel/base/paper'
import type { Size } from '../../../kernel/base/PositionInfo'
import { flipPathHorizontal } from '../../../kernel/utils/paths'
import type { Adjust } from '../records/ShapeRecord'

/* Outlines are path data in the element's own unturned box, whose top left corner is (0, 0). */

export interface OutlineInput {
  w: number
  h: number
  adjusts?: Adjust[]
  isMirror?: boolean
}

export type OutlineGenerator = (input: OutlineInput) => string

export type Pair = readonly [x: number, y: number]

export const findAdjust = (adjusts: readonly Adjust[] | undefined, id: string) =>
  adjusts?.find((adjust) => adjust.id === id)

/** Unit of corner radii and arrow heads, which keep their form in a long box. */
export const smallerSide = (w: number, h: number) => Math.min(w, h) || 100

/** A mirrored element stores its adjusts mirrored too. The way there and back is the same. */
export function mirrorAdjusts<Adjusts extends Adjust[] | undefined>(adjusts: Adjusts) {
  return adjusts?.map((adjust) => ({ ...adjust, scaleX: 1 - adjust.scaleX })) as Adjusts
}

/** Generators know nothing of mirroring: the outline of the unmirrored element is turned over in its box. */
export const mirrorable =
  (generate: OutlineGenerator): OutlineGenerator =>
  (input) => {
    const { w, h, adjusts, isMirror } = input
    if (!isMirror) return generate(input)
    return flipPathHorizontal(generate({ w, h, adjusts: mirrorAdjusts(adjusts) }), { x: w / 2, y: h / 2 })
  }

/** Some programs begin a path with a rule for its fill, as in "F1 M0 0", which browsers don't know. */
export const withoutFillRule = (path: string) => path.replace(/^\s*F\s*[01]\s*/i, '')

/** Nothing without points. */
export function pointsToClosedPath(...points: Pair[]): string {
  if (points.length === 0) return ''
  return `${points.map(([x, y], index) => `${index === 0 ? 'M' : 'L'}${x} ${y} `).join('')}Z`
}

const ratio = (from: number, to: number) => (from && to ? to / from : 1)

/** A path can't be scaled from or to a side without length; it keeps that one. */
export function scalePathToSize(from: Size & { path: string }, to: Size): string {
  const path = new paper.CompoundPath(from.path)
  path.scale(ratio(from.width, to.width), ratio(from.height, to.height), new paper.Point(0, 0))
  return path.pathData
}

export function roundedRectangle(w: number, h: number, radius: number) {
  return new paper.Path.Rectangle(new paper.Rectangle(0, 0, w, h), new paper.Size(radius, radius))
}

export function ellipse([x, y]: Pair, [radiusX, radiusY]: Pair) {
  return new paper.Path.Ellipse({ center: [x, y], radius: [radiusX, radiusY] })
}

/** Where the line through a and b meets that through c and d. */
export function lineIntersection(a: Pair, b: Pair, c: Pair, d: Pair): Pair {
  const [abX, abY] = [b[0] - a[0], b[1] - a[1]]
  const [cdX, cdY] = [d[0] - c[0], d[1] - c[1]]
  const along = ((c[0] - a[0]) * cdY - (c[1] - a[1]) * cdX) / (abX * cdY - abY * cdX)
  return [a[0] + abX * along, a[1] + abY * along]
}

/** Where the ray from the centre towards a point meets the ellipse. */
export function pointOnEllipse([x, y]: Pair, [radiusX, radiusY]: Pair, towards: Pair): Pair {
  const [dx, dy] = [towards[0] - x, towards[1] - y]
  const reach = Math.hypot(dx / radiusX, dy / radiusY) || 1
  return [x + dx / reach, y + dy / reach]
}
