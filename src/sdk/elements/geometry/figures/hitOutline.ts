import paper from '../../../kernel/base/paper'
import { getStrokeOutlinePath } from '../../../kernel/base/paperGeometry'
import type { Point } from '../../../kernel/base/PositionInfo'
import { rotatePoint } from '../../../kernel/utils/rotation'
import type { Geometry } from '../records/geometryRecords'
import { figurePath, isLine } from './figures'
import { add, subtract, withLength } from './geometryMath'

/** How far beside a line, beyond its stroke, the pointer still hits it. */
const LINE_MARGIN = 5
/** Figures beside the main one are hit as if they were drawn in this width. */
const SIDE_FIGURE_STROKE = 2

/** How far a figure reaches beyond its points. */
export const hitMargin = (figure: Geometry, strokeWidth = figure.strokeThickness) =>
  strokeWidth / 2 + (isLine(figure) ? LINE_MARGIN : 0)

/** What the pointer has to hit, as path data, for an element whose corner lies at `corner`. */
export function hitOutline(figures: readonly Geometry[], corner: Point): string {
  return figures
    .map((figure, index) => {
      const margin = hitMargin(figure, index === 0 ? undefined : SIDE_FIGURE_STROKE)
      const outline = new paper.CompoundPath(isLine(figure) ? lineOutline(figure, margin) : figurePath(figure))
      outline.translate(new paper.Point(corner.x, corner.y))
      if (isLine(figure)) return outline.pathData
      outline.strokeWidth = 2 * margin
      return getStrokeOutlinePath(outline).pathData
    })
    .join(' ')
}

function lineOutline({ points: [start, end] }: Geometry, margin: number): string {
  const aside = withLength(rotatePoint(subtract(end, start), 90), margin)
  const corners = [add(start, aside), add(end, aside), subtract(end, aside), subtract(start, aside)]
  return `M${corners.map(({ x, y }) => `${x},${y}`).join('L')}Z`
}
