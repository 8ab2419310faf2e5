import type { PointerEvent } from 'react'
import type { Point } from '../../kernel/base/PositionInfo'
import { KEY_POINT_FILL } from '../../kernel/constants/drawLayerConstants'
import type { HandleSide } from './keyPoints'

interface BezierHandlesProps {
  /** In pixels of the layer, like the handles. */
  keyPoint: Point
  handles: Partial<Record<HandleSide, Point>>
  /** While given, the handles can be moved. */
  onPress?(side: HandleSide, event: PointerEvent): void
}

/** The handles of a key point, each on a dashed line. */
export function BezierHandles({ keyPoint, handles, onPress }: BezierHandlesProps) {
  return (
    <>
      {(['handleIn', 'handleOut'] as const).map((side) => {
        const handle = handles[side]
        return (
          handle && (
            <g key={side}>
              <line x1={handle.x} y1={handle.y} x2={keyPoint.x} y2={keyPoint.y} strokeDasharray="5.5" />
              <circle
                cx={handle.x}
                cy={handle.y}
                r={4}
                fill={KEY_POINT_FILL}
                data-orvu-cursor={onPress ? 'pointer' : 'default'}
                onPointerDown={onPress && ((event) => onPress(side, event))}
              />
            </g>
          )
        )
      })}
    </>
  )
}
