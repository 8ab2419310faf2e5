import { uniqBy } from 'lodash-es'
import { useEffect, useState } from 'react'
import type { Size } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import { AlignIndicator } from '../../kernel/ids/IAlignService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import './AuxiliaryLineComp.css'
import type { AuxiliaryLineModel } from './AuxiliaryLineModel'
import type { AuxiliaryLine } from './auxiliaryLines'
import { rotationIndicatorChannel, type RotationIndicator } from './rotationIndicatorChannel'

const COLOR = '#F5CB3C'
const STROKE_WIDTH = 1
const TICK_LENGTH = 7
const ARROW_LENGTH = 4
const ARROW_HALF_WIDTH = 3.5
const BADGE_DISTANCE = 20

/** The lines that a moved element snaps to, over the slide, or the angle beside the pointer. */
export function AuxiliaryLineComp({ model }: { model: AuxiliaryLineModel }) {
  const slideService = useService(ISlideService)
  // The slide may be gone while its last lines are still on their way out.
  const size: Size | undefined = slideService.getSize()
  if (!size) return null

  const lines = model.data.getIn('lineList') ?? []
  const markers = uniqBy(
    lines.filter(({ type }) => type === AlignIndicator.BOUNDARY),
    ({ linePoint }) => linePoint.join(),
  )
  return (
    <div className="orvu-auxiliary-lines">
      <svg
        style={slideService.getSizeInPage(size)}
        viewBox={`0 0 ${size.width} ${size.height}`}
        stroke={COLOR}
        fill={COLOR}
        strokeWidth={STROKE_WIDTH}
      >
        {lines.map(({ type, linePoint }, index) => (
          <Line key={`${lineNames[type]}-${linePoint.join()}-${index}`} points={linePoint} />
        ))}
        {markers.map(({ linePoint }) => (
          <MarkerEnds key={linePoint.join()} points={linePoint} />
        ))}
      </svg>
      <RotationBadge model={model} />
    </div>
  )
}

const lineNames = { [AlignIndicator.NORMAL]: 'normalLine', [AlignIndicator.BOUNDARY]: 'boundaryLine' }

type Points = AuxiliaryLine['linePoint']

function Line({ points: [x1, y1, x2, y2] }: { points: Points }) {
  return <line x1={x1} y1={y1} x2={x2} y2={y2} />
}

/** A tick across each end of the marked distance, and an arrowhead that points at it. */
function MarkerEnds({ points: [x1, y1, x2, y2] }: { points: Points }) {
  const isVertical = x1 === x2
  const inset = STROKE_WIDTH / 2
  const ends = isVertical
    ? [
        { x: x1, y: y1 + inset, towards: 1 },
        { x: x1, y: y2 - inset, towards: -1 },
      ]
    : [
        { x: x1 + inset, y: y1, towards: 1 },
        { x: x2 - inset, y: y1, towards: -1 },
      ]
  return (
    <>
      {ends.map(({ x, y, towards }) => {
        const base = ARROW_LENGTH * towards
        return isVertical ? (
          <g key={towards}>
            <Line points={[x - TICK_LENGTH, y, x + TICK_LENGTH, y]} />
            <polygon
              stroke="none"
              points={`${x},${y} ${x - ARROW_HALF_WIDTH},${y + base} ${x + ARROW_HALF_WIDTH},${y + base}`}
            />
          </g>
        ) : (
          <g key={towards}>
            <Line points={[x, y - TICK_LENGTH, x, y + TICK_LENGTH]} />
            <polygon
              stroke="none"
              points={`${x},${y} ${x + base},${y - ARROW_HALF_WIDTH} ${x + base},${y + ARROW_HALF_WIDTH}`}
            />
          </g>
        )
      })}
    </>
  )
}

function RotationBadge({ model: { data } }: { model: AuxiliaryLineModel }) {
  const stageService = useService(IStageService)
  const [{ mousePos, rotationNumber }, setIndicator] = useState<RotationIndicator>(() =>
    data.getSome(['mousePos', 'rotationNumber']),
  )
  useEffect(() => {
    const updates = rotationIndicatorChannel.onUpdateIndicator(setIndicator)
    return () => updates.dispose()
  }, [])
  if (!mousePos || rotationNumber === undefined) return null

  const scrolled = stageService.getSlideScrollOffset()
  const left = mousePos.clientX + scrolled.x + BADGE_DISTANCE
  const top = mousePos.clientY + scrolled.y + BADGE_DISTANCE
  return (
    <div className="orvu-rotation-badge" style={{ left, top }}>
      {Math.floor(rotationNumber)}°
    </div>
  )
}
