import type { PointerEvent } from 'react'
import { PATH_HIT_MARGIN } from '../../kernel/constants/drawLayerConstants'

interface BezierPathProps {
  path: string
  stroke: string
  strokeWidth: number
  markerStart?: string
  /** While given, the path can be pressed, and also a little beside it. */
  onPress?(event: PointerEvent): void
}

export function BezierPath({ path, stroke, strokeWidth, markerStart, onPress }: BezierPathProps) {
  return (
    <>
      <path
        d={path}
        fill="none"
        stroke={stroke}
        strokeWidth={strokeWidth}
        markerStart={markerStart}
        pointerEvents="none"
      />
      <path
        d={path}
        fill="none"
        stroke="transparent"
        strokeWidth={strokeWidth + PATH_HIT_MARGIN}
        pointerEvents={onPress ? 'stroke' : 'none'}
        data-orvu-cursor={onPress && 'pointer'}
        onPointerDown={onPress}
      />
    </>
  )
}
