import type { Size } from '../../../kernel/base/PositionInfo'
import { ELineType } from '../../../save-info/values/enums'
import { LineEndType, type Adjust, type Arrow, type LineRecord } from '../records/ShapeRecord'
import { findAdjust } from './outlinePaths'

/** Start and end. */
export type LinePoints = [x1: number, y1: number, x2: number, y2: number]

const dashPatterns: Partial<Record<ELineType, readonly number[]>> = {
  [ELineType.Dash]: [2, 2],
  [ELineType.StartDotArrow]: [2, 2],
  [ELineType.EndDotArrow]: [2, 2],
  [ELineType.DoubleDotArrow]: [2, 2],
  [ELineType.DotDash]: [5, 3],
  [ELineType.LongDash]: [10, 2, 2, 2],
}

/** Dashes and gaps in widths of the stroke; none for a solid line. */
export const lineDashPattern = (lineType?: ELineType): number[] => [...((lineType && dashPatterns[lineType]) ?? [])]

export const scaledLineDash = (lineType: ELineType | undefined, strokeWidth: number): number[] =>
  lineDashPattern(lineType).map((length) => length * strokeWidth)

/**
 * A line runs between corners of its box, or between the middles of two sides. The code names both ends by their
 * corners: "0011" leads from the top left to the bottom right one.
 */
export function linePointsFromAdjusts({ width, height, adjusts }: Size & { adjusts: Adjust[] }) {
  const end = (id: string) => {
    const { scaleX = 0, scaleY = 0 } = findAdjust(adjusts, id) ?? {}
    return [Math.round(scaleX), Math.round(scaleY)]
  }
  let [x1, y1, x2, y2] = [...end('0'), ...end('1')]
  const linePointsAdjusts = [x1, y1, x2, y2].join('')
  if (['0010', '1000'].includes(linePointsAdjusts)) y1 = y2 = 0.5
  if (['0100', '0001'].includes(linePointsAdjusts)) x1 = x2 = 0.5
  const linePoints: LinePoints = [x1 * width, y1 * height, x2 * width, y2 * height]
  return { linePointsAdjusts, linePoints }
}

const startArrows = [ELineType.StartArrow, ELineType.StartDotArrow, ELineType.DoubleArrow, ELineType.DoubleDotArrow]
const endArrows = [ELineType.EndArrow, ELineType.EndDotArrow, ELineType.DoubleArrow, ELineType.DoubleDotArrow]

/** The ends that a line type names; nothing for one without arrows. */
export function lineEndsOf(lineType?: ELineType): LineRecord | undefined {
  const [hasHead, hasTail] = [startArrows, endArrows].map((types) => lineType !== undefined && types.includes(lineType))
  if (!hasHead && !hasTail) return undefined
  const arrow: Arrow = { _type: 'Arrow', type: LineEndType.Arrow }
  return { _type: 'Line', ...(hasHead && { headEnd: arrow }), ...(hasTail && { tailEnd: arrow }) }
}

export const isArrow = (end?: Arrow) => end !== undefined && end.type !== 'None'

interface ArrowedLine {
  strokeWidth?: number
  linePoints: LinePoints
  /** Its ends win over the line type. */
  line?: LineRecord
  lineType?: ELineType
}

/** The heads of a line, each as the points of an open polyline. */
export function lineArrowHeads({ strokeWidth = 0, linePoints, line, lineType }: ArrowedLine): string[] {
  const [x1, y1, x2, y2] = linePoints
  const hasEnds = line?.headEnd || line?.tailEnd
  const isAmong = (types: ELineType[]) => lineType !== undefined && types.includes(lineType)
  const heads: string[] = []
  if (hasEnds ? isArrow(line.headEnd) : isAmong(startArrows)) heads.push(arrowHead([x2, y2], [x1, y1], strokeWidth))
  if (hasEnds ? isArrow(line.tailEnd) : isAmong(endArrows)) heads.push(arrowHead([x1, y1], [x2, y2], strokeWidth))
  return heads
}

const HEAD_WIDTH = 2.5

/** An equilateral triangle, open at its base, that points away from `from`. */
function arrowHead(from: [number, number], tip: [number, number], strokeWidth: number): string {
  const length = Math.hypot(tip[0] - from[0], tip[1] - from[1]) || 1
  const [dx, dy] = [(tip[0] - from[0]) / length, (tip[1] - from[1]) / length]
  const aside = HEAD_WIDTH * strokeWidth
  const back = Math.sqrt(3) * aside
  const wing = (side: number) => [tip[0] - dx * back - dy * aside * side, tip[1] - dy * back + dx * aside * side]
  return [wing(1), tip, wing(-1)].map((point) => point.join()).join(' ')
}
