/*
 * Converts between lists of key points and SVG path strings, using paper.js to parse paths,
 * measure them and find crossings. Key points keep their handles as absolute points, whereas paper
 * keeps them relative to the segment's point, so segments from paper go through one converter. A
 * closed shape is a list whose last point lies on its first.
 */
import paper from '../../kernel/base/paper'
import type { Point } from '../../kernel/base/PositionInfo'
import type { CurveDrawingResult } from '../../kernel/ids/IDrawLayerService'
import { centroid } from '../../kernel/utils/rotation'
import { uuid } from '../../kernel/utils/uuid'
import { isKeyPoint, isSamePoint, isSymmetricHandles, mapKeyPoint, type KeyPoint } from './keyPoints'

const pair = ({ x, y }: Point) => `${x},${y}`

/** From a key point to another one, or to a plain point. */
export function bezierSegmentPath({ handleOut }: KeyPoint, to: KeyPoint | Point): string {
  const handles = [handleOut, isKeyPoint(to) ? to.handleIn : undefined].filter((handle) => handle !== undefined)
  return ['L', 'Q', 'C'][handles.length] + [...handles, to].map(pair).join(' ')
}

export function keyPointsPath(points: readonly KeyPoint[]): string {
  if (points.length === 0) return ''
  // Because of slice(1), points[index] is the point before `point`.
  const segments = points.slice(1).map((point, index) => bezierSegmentPath(points[index], point))
  return [`M ${pair(points[0])}`, ...segments].join(' ')
}

export function isClosed(points: readonly KeyPoint[]): boolean {
  // Needs three points, so a line between two points on the same spot doesn't count as closed.
  return points.length > 2 && isSamePoint(points[0], points.at(-1)!)
}

export function curveDrawingResult(points: readonly KeyPoint[]): CurveDrawingResult {
  if (points.length < 2) return { isValidShape: false, isClose: false, path: '', x: 0, y: 0, width: 0, height: 0 }
  // The bounds of the curve itself. Handles may lie outside them.
  const { x, y, width, height } = new paper.Path(keyPointsPath(points)).bounds
  // Whole units would let the shape creep with each edit.
  const toHundredth = (value: number) => Math.round(value * 100) / 100
  // Makes the path count from the corner of its bounds: with the corner at 300,200, a key point at
  // 500,200 becomes 200,0. The x and y of the result stay unrounded.
  const fromCorner = (point: Point) => ({ x: toHundredth(point.x - x), y: toHundredth(point.y - y) })
  const path = keyPointsPath(points.map((point) => mapKeyPoint(point, fromCorner)))
  return { isValidShape: width > 0 || height > 0, isClose: isClosed(points), path, x, y, width, height }
}

function segmentsToKeyPoints(segments: readonly paper.Segment[], offset: Point): KeyPoint[] {
  // With an offset of 300,200, a point at 10,0 whose handleOut is 5,5 becomes 310,200 with a
  // handle at 315,205. A zero vector is how paper says that there is no handle.
  return segments.map(({ point, handleIn, handleOut }) => {
    const center = { x: point.x + offset.x, y: point.y + offset.y }
    const handle = ({ x, y }: Point) =>
      x === 0 && y === 0 ? undefined : { id: uuid(), x: center.x + x, y: center.y + y }
    const [first, last] = [handle(handleIn), handle(handleOut)]
    return {
      id: uuid(),
      ...center,
      isSymmetry: first !== undefined && last !== undefined && isSymmetricHandles(last, first, center),
      showBezierHandler: true,
      handleIn: first,
      handleOut: last,
    }
  })
}

export function pathToKeyPoints(path: string, offset: Point): KeyPoint[] {
  const parts = new paper.CompoundPath(path).children as paper.Path[]
  return parts.flatMap(({ segments, closed }) => {
    const points = segmentsToKeyPoints(segments, offset)
    // Closed drawings end on a point of their own, which lies on the first one.
    const needsEnd = closed && points.length > 1 && !isClosed(points)
    // The copy keeps handleIn, which bends the closing segment, and drops handleOut, as nothing
    // follows it. 'M0,0 L10,0 L10,10 Z' gives four key points.
    return needsEnd ? [...points, { ...points[0], id: uuid(), handleOut: undefined }] : points
  })
}

/** Adds a key point where the path passes within `reach` of the press. Undefined when it doesn't. */
export function cutPath(points: readonly KeyPoint[], press: Point, reach: number): KeyPoint[] | undefined {
  const path = new paper.Path(keyPointsPath(points))
  // For a line from 0,0 to 200,0, a press at 100,2 and a reach of 5, the circle crosses at about
  // 95.4 and 104.6, and the path is cut midway, at 100,0. A single crossing, as near an open end,
  // is itself the place of the cut.
  const crossings = path.getIntersections(new paper.Path.Circle(new paper.Point(press.x, press.y), reach))
  if (crossings.length === 0) return undefined
  const { x, y } = centroid(crossings.map(({ point }) => point))
  const count = path.segments.length
  path.divideAt(crossings.length === 1 ? crossings[0] : path.getNearestLocation(new paper.Point(x, y)))
  // An unchanged count means that the cut fell on an existing point. Otherwise the whole list is
  // made anew, with new ids.
  return path.segments.length > count ? segmentsToKeyPoints(path.segments, { x: 0, y: 0 }) : undefined
}
