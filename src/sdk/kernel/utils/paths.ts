/*
 * Takes path texts apart, mirrors or flips them, and writes them back. `mirrorPathInBounds`
 * changes the numbers itself and so keeps each command, whereas the flips let paper transform the
 * shape and return the path as paper writes it.
 */
import paper from '../base/paper'
import type { Point } from '../base/PositionInfo'

/** A command letter and its numbers. */
export type PathSegment = [letter: string, ...numbers: number[]]

interface SegmentRecord {
  type: string
  x?: number
  y?: number
  x1?: number
  y1?: number
}

function segmentText(segment: PathSegment | SegmentRecord): string {
  if (Array.isArray(segment)) return segment[0] + segment.slice(1).join(' ')
  const { type, x, y, x1, y1 } = segment
  if (type === 'M' || type === 'L') return `${type}${x} ${y}`
  if (type === 'Q') return `Q${x1} ${y1} ${x} ${y}`
  // Records of a type not handled above add nothing to the path.
  return type === 'Z' ? 'Z' : ''
}

export function buildPathString(segments: (PathSegment | SegmentRecord)[]): string {
  return segments.map(segmentText).join('')
}

function segmentsOf(path: string): PathSegment[] {
  // A sign or a second dot begins a new number even without a space: "10-5.5.5" gives 10, -5.5 and
  // 0.5.
  return Array.from(path.matchAll(/([a-z])([^a-z]*)/gi), ([, letter, numbers]) => [
    letter,
    ...(numbers.match(/-?(?:\d+\.?\d*|\.\d+)(?:e[-+]?\d+)?/gi) ?? []).map(Number),
  ])
}

/** Mirrors an absolute path left to right within its own box. Vertical lines stay upright. */
export function mirrorPathInBounds(path: string): string {
  const { x, width } = new paper.CompoundPath(path).bounds
  // In a box from 20 to 30, an x of 22 becomes 40 + 10 - 22 = 28.
  const mirrored = (value: number) => 2 * x + width - value
  const segments = segmentsOf(path).map(([letter, ...numbers]): PathSegment => {
    const command = letter.toUpperCase()
    // Its numbers are heights, which the rule for even places below would take for x values.
    if (command === 'V') return [letter, ...numbers]
    // In the other commands x and y take turns, beginning with x; H has a single x and Z has no
    // numbers.
    if (command !== 'A') return [letter, ...numbers.map((value, index) => (index % 2 === 0 ? mirrored(value) : value))]
    const [rx, ry, rotation, largeArc, sweep, endX, endY] = numbers
    // A mirror image turns the other way round, so the rotation changes its sign and the sweep
    // flag its side. The radii and the large-arc flag stay, or the arc would change its shape.
    return [letter, rx, ry, -rotation, largeArc, sweep === 0 ? 1 : 0, mirrored(endX), endY]
  })
  return buildPathString(segments)
}

function scaled(path: string, scaleX: number, scaleY: number, about?: Point): string {
  const shape = new paper.CompoundPath(path)
  shape.scale(scaleX, scaleY, about && new paper.Point(about.x, about.y))
  return shape.pathData
}

/** About the point, or about the middle of the path. */
export const flipPathVertical = (path: string, about?: Point) => scaled(path, 1, -1, about)
export const flipPathHorizontal = (path: string, about?: Point) => scaled(path, -1, 1, about)
/**
 * The same as half a turn about that point.
 */
export const flipPathBoth = (path: string, about?: Point) => scaled(path, -1, -1, about)

export const isClosedPath = (path: string) => /z/i.test(path)
