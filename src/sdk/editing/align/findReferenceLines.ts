import type { Point, Rect, Size } from '../../kernel/base/PositionInfo'
import {
  AlignLineType,
  AlignSide,
  type AlignOperationType,
  type AlignOptions,
  type AlignParameter,
} from '../../kernel/ids/IAlignService'
import { calRotationDegree, positiveNormalizeRotateAngle } from '../../kernel/utils/rotation'
import { hasPosition, hasRect, hasRotation, isWithinRange, roundToTenth } from './alignGeometry'
import { SLIDE_INDEX, type ReferenceLine, type ReferenceLines, type SnapProbe } from './ReferenceLines'

const { OUTERX, OUTERY, MIDDLEX, MIDDLEY, GAPX, GAPY, WIDTH, HEIGHT, ROTATE } = AlignLineType
const { FRONT, REAR } = AlignSide

const LINE_ROTATION_RANGE = 2

type Ranges = Pick<AlignOptions, 'lineRotationMagneticRange'> & { magneticRange: number }

/**
 * The lines that the parameter comes near to, in the order in which they are applied: later ones win. Undefined when
 * the parameter lacks what this kind of gesture needs.
 */
export function findReferenceLines(
  operationType: AlignOperationType,
  parameter: AlignParameter,
  lines: ReferenceLines,
  currentSize: Size,
  { magneticRange, lineRotationMagneticRange = LINE_ROTATION_RANGE }: Ranges,
): ReferenceLine[] | undefined {
  const search = (probes: SnapProbe[]) => probes.flatMap((probe) => lines.find(probe, magneticRange) ?? [])
  if (operationType === 'rotate' && hasRotation(parameter)) return findRotation(parameter.rotation, magneticRange)
  if (operationType === 'move' && hasPosition(parameter)) return search(moveProbes(parameter, currentSize))
  if (operationType === 'scale' && hasRect(parameter)) return search(scaleProbes(parameter))
  if (operationType === 'lineScale')
    return [
      ...findBearing(parameter, lineRotationMagneticRange),
      ...(hasRect(parameter) ? search(scaleProbes(parameter)) : []),
    ]
  return undefined
}

function moveProbes({ x, y }: Point, { width, height }: Size): SnapProbe[] {
  return [
    { value: x, direction: FRONT, target: OUTERX },
    { value: x, direction: FRONT, target: GAPX },
    { value: y, direction: FRONT, target: OUTERY },
    { value: y, direction: FRONT, target: GAPY },
    ...farEdgesAndMiddles({ x, y, width, height }),
  ]
}

function scaleProbes({ x, y, width, height }: Rect): SnapProbe[] {
  return [
    { value: width, direction: REAR, target: WIDTH },
    { value: height, direction: REAR, target: HEIGHT },
    { value: x, direction: FRONT, target: OUTERX },
    { value: y, direction: FRONT, target: OUTERY },
    ...farEdgesAndMiddles({ x, y, width, height }),
  ]
}

function farEdgesAndMiddles({ x, y, width, height }: Rect): SnapProbe[] {
  return [
    { value: y + height, direction: REAR, target: OUTERY },
    { value: x + width, direction: REAR, target: OUTERX },
    { value: x + roundToTenth(width / 2), direction: FRONT, target: MIDDLEX },
    { value: y + roundToTenth(height / 2), direction: FRONT, target: MIDDLEY },
  ]
}

function findRotation(degrees: number, range: number): ReferenceLine[] {
  for (let value = 0; value < 360; value += 45)
    if (isWithinRange(value, degrees, range) || (value === 0 && isWithinRange(360, degrees, range)))
      return [{ value, type: ROTATE, direction: FRONT, rectIndexList: [SLIDE_INDEX] }]
  return []
}

/** By the direction in which the line points on the slide. */
function findBearing({ linePoints, realRotation = 0 }: AlignParameter, range: number): ReferenceLine[] {
  if (!linePoints) return []
  const [x1, y1, x2, y2] = linePoints
  const bearing = calRotationDegree({ x: x2, y: y2 }, { x: x1, y: y1 })
  return findRotation(positiveNormalizeRotateAngle(bearing + realRotation), range)
}
