import { LayoutConstants } from '../values/constants'
import { Rect, type Point } from '../values/geometry'
import type { TextCharVisual } from './lineRecords'

interface Box {
  readonly Width: number
  readonly Height: number
}

/**
 * How boxes lie in a line. Places along a line count from the start of its text; places across it count from its top,
 * in columns from its left edge.
 */
export interface LineDirection {
  readonly isHorizontal: boolean
  rect(along: number, across: number, length: number, thickness: number): Rect
  length(box: Box): number
  thickness(box: Box): number
  along(place: Pick<Point, 'X' | 'Y'>): number
  across(place: Pick<Point, 'X' | 'Y'>): number
  move(rect: Rect, along: number, across: number): void
  /** From the near edge of a char's box. Columns turn the glyphs, so that their feet stand on the left. */
  baseline(char: Pick<TextCharVisual, 'BaseLine' | 'TopLine'>): number
  /** Share of the line space that stands before the text. */
  readonly spaceBefore: number
}

export const horizontalLines: LineDirection = {
  isHorizontal: true,
  rect: (along, across, length, thickness) => Rect.of(along, across, length, thickness),
  length: (box) => box.Width,
  thickness: (box) => box.Height,
  along: (place) => place.X,
  across: (place) => place.Y,
  move(rect, along, across) {
    rect.X += along
    rect.Y += across
  },
  baseline: (char) => char.BaseLine,
  spaceBefore: LayoutConstants.LineSpaceRatio,
}

export const columns: LineDirection = {
  isHorizontal: false,
  rect: (along, across, length, thickness) => Rect.of(across, along, thickness, length),
  length: (box) => box.Height,
  thickness: (box) => box.Width,
  along: (place) => place.Y,
  across: (place) => place.X,
  move(rect, along, across) {
    rect.X += across
    rect.Y += along
  },
  baseline: (char) => char.TopLine,
  spaceBefore: 1 - LayoutConstants.LineSpaceRatio,
}
