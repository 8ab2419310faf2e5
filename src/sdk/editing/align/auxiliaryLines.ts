import { sortedIndex, sortedLastIndex } from 'lodash-es'
import type { Rect } from '../../kernel/base/PositionInfo'
import { AlignIndicator, AlignLineType } from '../../kernel/ids/IAlignService'
import { horizontal, isNear, roundToTenth, vertical, type Axis } from './alignGeometry'
import { SLIDE_INDEX, type ReferenceLine, type Surroundings } from './ReferenceLines'

const { OUTERX, OUTERY, MIDDLEX, MIDDLEY, GAPX, GAPY, WIDTH, HEIGHT } = AlignLineType

/** How far a line reaches beyond what it connects. */
const OVERHANG = 10
const SIZE_MARKER_DISTANCE = 12
/** Markers that start closer to each other than this say the same. */
const MARKER_DISTANCE = 2
/** By how much the spacings that are marked may differ. */
const GAP_TOLERANCE = 1

type Segment = [x1: number, y1: number, x2: number, y2: number]

/** In slide units. */
export interface AuxiliaryLine {
  type: AlignIndicator
  linePoint: Segment
}

/** What to draw for the lines on which the moving rectangle lies. */
export function auxiliaryLines(lines: ReferenceLine[], surroundings: Surroundings, moving: Rect): AuxiliaryLine[] {
  return lines.flatMap((line) => {
    switch (line.type) {
      case OUTERX:
      case MIDDLEX:
      case OUTERY:
      case MIDDLEY:
        return { type: AlignIndicator.NORMAL, linePoint: connectingLine(line, surroundings, moving) }
      case WIDTH:
      case HEIGHT:
        return sizeMarkers(line, surroundings, moving).map(boundary)
      case GAPX:
        return gapMarkers(line.gap!, horizontal, surroundings, moving).map(boundary)
      case GAPY:
        return gapMarkers(line.gap!, vertical, surroundings, moving).map(boundary)
      default:
        return []
    }
  })
}

const boundary = (linePoint: Segment): AuxiliaryLine => ({ type: AlignIndicator.BOUNDARY, linePoint })

function connectingLine(
  { type, value, rectIndexList }: ReferenceLine,
  { rects, slideSize }: Surroundings,
  moving: Rect,
) {
  const connected = rectIndexList.includes(SLIDE_INDEX)
    ? [{ x: 0, y: 0, ...slideSize }]
    : [moving, ...rectIndexList.map((index) => rects[index])]
  if (type === OUTERX || type === MIDDLEX) {
    const top = Math.min(...connected.map(({ y }) => y))
    const bottom = Math.max(...connected.map(({ y, height }) => y + height))
    return [value, top - OVERHANG, value, bottom + OVERHANG] satisfies Segment
  }
  const left = Math.min(...connected.map(({ x }) => x))
  const right = Math.max(...connected.map(({ x, width }) => x + width))
  return [left - OVERHANG, value, right + OVERHANG, value] satisfies Segment
}

/** Under or beside each rectangle of the same size. */
function sizeMarkers({ type, rectIndexList }: ReferenceLine, { rects }: Surroundings, moving: Rect): Segment[] {
  return [...rectIndexList.map((index) => rects[index]), moving].map(({ x, y, width, height }) => {
    const right = x + width
    const bottom = y + height
    return type === WIDTH
      ? [x, bottom + SIZE_MARKER_DISTANCE, right, bottom + SIZE_MARKER_DISTANCE]
      : [right + SIZE_MARKER_DISTANCE, y, right + SIZE_MARKER_DISTANCE, bottom]
  })
}

/** One for each place in the row where the spacing is `gap`. */
function gapMarkers(gap: number, axis: Axis, surroundings: Surroundings, moving: Rect): Segment[] {
  if (gap === 0) return []
  const { start, size } = axis
  const row = [...surroundings.inLineWith(moving, axis), moving].toSorted((a, b) => a[start] - b[start])
  const starts = row.map((rect) => rect[start])
  const markers: Segment[] = []
  row.forEach((from, index) => {
    const end = from[start] + from[size]
    // In a sorted row those that are so far away stand together.
    const first = Math.max(index + 1, sortedIndex(starts, end + gap - GAP_TOLERANCE))
    const last = sortedLastIndex(starts, end + gap + GAP_TOLERANCE)
    for (let next = first; next < last; next++) {
      if (!isNear(starts[next] - end, gap, GAP_TOLERANCE)) continue
      const marker = markerBetween(from, row[next], gap, axis)
      if (isSegmentInsideRect(marker, moving)) continue
      markers.push(marker)
      break
    }
  })
  const kept: Segment[] = []
  for (const marker of markers) {
    const isNew = ([x, y]: Segment) => !isNear(x, marker[0], MARKER_DISTANCE) && !isNear(y, marker[1], MARKER_DISTANCE)
    if (kept.every(isNew)) kept.push(marker)
  }
  return kept
}

/** In the middle of what the two have in common across the row. */
function markerBetween(from: Rect, to: Rect, gap: number, { start, size }: Axis): Segment {
  const across = start === 'x' ? vertical : horizontal
  const low = Math.max(from[across.start], to[across.start])
  const high = Math.min(from[across.start] + from[across.size], to[across.start] + to[across.size])
  const middle = low + roundToTenth((high - low) / 2)
  const end = from[start] + from[size]
  return start === 'x' ? [end, middle, end + gap, middle] : [middle, end, middle, end + gap]
}

function isSegmentInsideRect([x1, y1, x2, y2]: Segment, { x, y, width, height }: Rect) {
  return x1 >= x && x2 <= x + width && y1 >= y && y2 <= y + height
}
