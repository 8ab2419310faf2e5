import type { Point, Rect } from '../../kernel/base/PositionInfo'
import {
  AlignLineType,
  AlignSide,
  type AlignOperationType,
  type AlignParameter,
  type AlignRect,
} from '../../kernel/ids/IAlignService'
import { degree2Radians } from '../../kernel/utils/rotation'
import { hasLine, hasPosition, hasRect, hasRotation, horizontal, roundToTenth, vertical } from './alignGeometry'
import type { ReferenceLine } from './ReferenceLines'

const { OUTERX, MIDDLEX, MIDDLEY, GAPX, WIDTH, HEIGHT, ROTATE } = AlignLineType

const horizontalTypes = new Set<AlignLineType>([OUTERX, MIDDLEX, GAPX, WIDTH])
const axisOf = ({ type }: ReferenceLine) => (horizontalTypes.has(type) ? horizontal : vertical)

/** Puts the parameter on the lines. Undefined when it lacks what this kind of gesture needs. */
export function snapParameter(
  operationType: AlignOperationType,
  parameter: AlignParameter,
  lines: ReferenceLine[],
  current: AlignRect,
): AlignParameter | undefined {
  if (operationType === 'move' && hasPosition(parameter)) return moveOnto(parameter, lines, current)
  if (operationType === 'scale' && hasRect(parameter)) return resizeOnto(parameter, lines, current)
  if (operationType === 'rotate' && hasRotation(parameter)) return { ...parameter, rotation: lines[0].value }
  if (operationType === 'lineScale' && hasLine(parameter)) {
    const resized = hasRect(parameter) ? resizeOnto(parameter, lines, current) : parameter
    return { ...resized, linePoints: turnLineOnto(parameter, lines) }
  }
  return undefined
}

function moveOnto(parameter: AlignParameter & Point, lines: ReferenceLine[], current: AlignRect) {
  const moved = { ...parameter }
  for (const line of lines) {
    const { start, size } = axisOf(line)
    const { value, type, direction } = line
    if (type === MIDDLEX || type === MIDDLEY) moved[start] = value - roundToTenth(current[size] / 2)
    else moved[start] = direction === AlignSide.REAR ? value - current[size] : value
  }
  return moved
}

/** Every line looks at the parameter as it came, and not at what earlier lines made of it. */
function resizeOnto(parameter: AlignParameter & Rect, lines: ReferenceLine[], current: AlignRect) {
  if (current.rotation !== 0) return parameter
  const resized = { ...parameter }
  for (const line of lines) {
    const { start, size } = axisOf(line)
    const { value, type, direction } = line
    const front = parameter[start]
    const rear = front + parameter[size]
    const isFrontDragged = current[start] !== front
    if (type === ROTATE) continue
    if (type === WIDTH || type === HEIGHT) {
      resized[size] = value
      resized[start] = isFrontDragged ? rear - value : front
    } else if (type === MIDDLEX || type === MIDDLEY) {
      resized[size] = 2 * (isFrontDragged ? rear - value : value - front)
      resized[start] = isFrontDragged ? value - roundToTenth(resized[size] / 2) : front
    } else if (direction === AlignSide.REAR) {
      resized[size] = value - front
      resized[start] = front
    } else {
      resized[size] = rear - value
      resized[start] = value
    }
  }
  return resized
}

/** The line keeps its length and the end that isn't dragged. */
function turnLineOnto(
  {
    linePoints,
    movingLinePoint,
    realRotation,
  }: Required<Pick<AlignParameter, 'linePoints' | 'movingLinePoint' | 'realRotation'>>,
  lines: ReferenceLine[],
): AlignParameter['linePoints'] {
  const rotations = lines.filter(({ type }) => type === ROTATE)
  if (rotations.length !== 1) return linePoints
  const [x1, y1, x2, y2] = linePoints
  const length = Math.hypot(x2 - x1, y2 - y1)
  const radians = degree2Radians(rotations[0].value - realRotation)
  const dx = length * Math.sin(radians)
  const dy = length * Math.cos(radians)
  return movingLinePoint === 'end' ? [x1, y1, x1 + dx, y1 - dy] : [x2 - dx, y2 + dy, x2, y2]
}
