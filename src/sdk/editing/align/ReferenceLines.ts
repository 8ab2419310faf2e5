import type { Rect, Size } from '../../kernel/base/PositionInfo'
import { AlignLineType, AlignSide, type AlignRect } from '../../kernel/ids/IAlignService'
import { horizontal, isWithinRange, roundToTenth, sharesColumn, sharesRow, vertical, type Axis } from './alignGeometry'

const { OUTERX, OUTERY, MIDDLEX, MIDDLEY, GAPX, GAPY, WIDTH, HEIGHT } = AlignLineType

/** Stands for the slide among the indices of the other rectangles. */
export const SLIDE_INDEX = -1
/** Elements also snap to a margin inside the edges of the slide. */
const MARGIN = 60

/** A measure of the moving rectangle, and the kind of lines that it may snap to. */
export interface SnapProbe {
  value: number
  direction: AlignSide
  target: AlignLineType
}

/** A line that a probe has found. */
export interface ReferenceLine {
  /** A coordinate, a size, or an angle in degrees. For gaps the place of the left or top edge. */
  value: number
  type: AlignLineType
  direction: AlignSide
  /** The spacing that a gap line stands for. */
  gap?: number
  /** The rectangles that have the value. */
  rectIndexList: number[]
}

type Places = Partial<Record<AlignLineType, number[]>>

interface Source {
  index: number
  /** Missing for the slide. */
  rect?: Rect
  places: Places
}

/** What stays the same throughout a gesture. */
export class Surroundings {
  readonly sources: readonly Source[]
  private sorted: Record<Axis['start'], readonly Rect[]>

  constructor(
    readonly slideSize: Size,
    readonly rects: readonly AlignRect[],
  ) {
    this.sources = [
      { index: SLIDE_INDEX, places: slidePlaces(slideSize) },
      ...rects.map((rect, index) => ({ index, rect, places: rectPlaces(rect) })),
    ]
    this.sorted = { x: rects.toSorted((a, b) => a.x - b.x), y: rects.toSorted((a, b) => a.y - b.y) }
  }

  /** From left to right, or from top to bottom. */
  inLineWith(moving: Rect, { start, isInLine }: Axis): Rect[] {
    return this.sorted[start].filter((rect) => isInLine(rect, moving))
  }
}

function slidePlaces({ width, height }: Size): Places {
  return {
    [OUTERX]: [0, width, MARGIN, roundToTenth(width - MARGIN)],
    [OUTERY]: [0, height, MARGIN, roundToTenth(height - MARGIN)],
    [MIDDLEX]: [roundToTenth(width / 2)],
    [MIDDLEY]: [roundToTenth(height / 2)],
  }
}

function rectPlaces({ x, y, width, height }: Rect): Places {
  return {
    [OUTERX]: [x, x + width],
    [OUTERY]: [y, y + height],
    [MIDDLEX]: [x + roundToTenth(width / 2)],
    [MIDDLEY]: [y + roundToTenth(height / 2)],
    [WIDTH]: [width],
    [HEIGHT]: [height],
  }
}

/**
 * The lines around the moving rectangle: those of the slide first, then those of the rectangles in its row or column.
 * They are worked out while they are searched, as a row of 200 elements alone has 60,000 gap lines.
 */
export class ReferenceLines {
  private neighbours: readonly Source[]
  private moving: Rect

  constructor(
    private surroundings: Surroundings,
    { x, y, width, height }: Rect,
  ) {
    const moving = { x, y, width, height }
    this.moving = moving
    this.neighbours = surroundings.sources.filter(
      ({ rect }) => !rect || sharesRow(rect, moving) || sharesColumn(rect, moving),
    )
  }

  /** The first line within range, which need not be the nearest. */
  find({ value, direction, target }: SnapProbe, range: number): ReferenceLine | undefined {
    if (target === GAPX || target === GAPY) {
      const gap = this.findGap(target === GAPX ? horizontal : vertical, value, range)
      return gap && { ...gap, type: target, direction, rectIndexList: [SLIDE_INDEX] }
    }
    // Sizes are compared with those of all rectangles, wherever they are.
    const sources = target === WIDTH || target === HEIGHT ? this.surroundings.sources : this.neighbours
    for (const { places } of sources) {
      const found = places[target]?.find((place) => isWithinRange(place, value, range))
      if (found === undefined) continue
      const owners = sources.filter((source) => source.places[target]?.includes(found))
      return { value: found, type: target, direction, rectIndexList: owners.map(({ index }) => index) }
    }
    return undefined
  }

  /**
   * Every two rectangles of a row ask for their own spacing: between them, after them and before them. Compares plain
   * numbers, since this runs for every pair at each move of the pointer.
   */
  private findGap(axis: Axis, value: number, range: number): { value: number; gap: number } | undefined {
    const row = this.surroundings.inLineWith(this.moving, axis)
    const starts = row.map((rect) => rect[axis.start])
    const ends = row.map((rect) => rect[axis.start] + rect[axis.size])
    const size = this.moving[axis.size]
    for (let a = 0; a < row.length; a++) {
      for (let b = a + 1; b < row.length; b++) {
        const gap = starts[b] - ends[a]
        if (gap < 0) continue
        // Rounding is slow, and moves the place by less than a tenth.
        if (gap > size && Math.abs(ends[a] + (gap - size) / 2 - value) <= range + 0.1) {
          const half = roundToTenth((gap - size) / 2)
          if (half > 0 && isWithinRange(ends[a] + half, value, range)) return { value: ends[a] + half, gap: half }
        }
        if (Math.abs(ends[b] + gap - value) <= range) return { value: ends[b] + gap, gap }
        if (Math.abs(starts[a] - gap - size - value) <= range) return { value: starts[a] - gap - size, gap }
      }
    }
    return undefined
  }
}
