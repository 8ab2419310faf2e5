import type { MouseEvent, PointerEvent } from 'react'
import { KEY_POINT_FILL } from '../../kernel/constants/drawLayerConstants'
import type { KeyPoint } from './keyPoints'

interface BezierKeyPointsProps {
  /** In pixels of the layer. */
  keyPoints: readonly KeyPoint[]
  /** While given, the points can be moved and have a menu. */
  editing?: {
    onPress(keyPoint: KeyPoint, event: PointerEvent): void
    onContextMenu(keyPoint: KeyPoint, event: MouseEvent): void
  }
}

export function BezierKeyPoints({ keyPoints, editing }: BezierKeyPointsProps) {
  return (
    <>
      {keyPoints.map((keyPoint) => (
        <circle
          key={keyPoint.id}
          cx={keyPoint.x}
          cy={keyPoint.y}
          r={4}
          fill={KEY_POINT_FILL}
          data-orvu-cursor={editing && 'pointer'}
          onPointerDown={editing && ((event) => editing.onPress(keyPoint, event))}
          onContextMenu={editing && ((event) => editing.onContextMenu(keyPoint, event))}
        />
      ))}
    </>
  )
}
