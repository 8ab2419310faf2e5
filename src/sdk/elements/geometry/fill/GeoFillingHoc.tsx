import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react'
import { recordStep } from '../../../editing/history/recordStep'
import { getEventPoint } from '../../../kernel/utils/eventPoints'
import type { GeometryElementController } from '../GeometryElementController'
import { geometryEvents } from '../geometryEvents'
import { holdBackContextMenu } from '../holdBackContextMenu'
import { useCapturedPress } from '../view/useCapturedPress'
import { geometryFillState } from './geometryFillState'

/** The fill is drawn by then. */
const PREVIEW_END_MS = 200

interface FillableFiguresProps {
  ctrlElement: GeometryElementController
  children: ReactNode
}

/** In fill mode the figures under the pointer show the colour, and a click gives it to them. */
export function GeoFillingHoc({ ctrlElement, children }: FillableFiguresProps) {
  const group = useRef<SVGGElement>(null)
  const [preview, setPreview] = useState<string>()
  const previewEnd = useRef<ReturnType<typeof setTimeout>>()
  useEffect(() => () => clearTimeout(previewEnd.current), [])
  useFillingEnd()

  useCapturedPress(group, (event) => {
    if (!geometryFillState.isGeoFillingMode) return false
    if ('button' in event && event.button === 2) {
      endFilling()
      setPreview(undefined)
      return true
    }
    const point = getEventPoint(event)
    const corner = group.current!.ownerSVGElement!.getBoundingClientRect()
    const { geoFillColor } = geometryFillState
    recordStep(() => ctrlElement.setPaint(geoFillColor, { x: point.x - corner.x, y: point.y - corner.y }))
    previewEnd.current = setTimeout(() => setPreview(undefined), PREVIEW_END_MS)
    return true
  })

  return (
    <g
      ref={group}
      className={`geo-filling-hoc ${preview ? 'is-in-fill-preview' : ''}`}
      style={{ '--geometry-preview': preview } as CSSProperties}
      onPointerEnter={() => setPreview(geometryFillState.isGeoFillingMode ? geometryFillState.geoFillColor : undefined)}
      onPointerLeave={() => setPreview(undefined)}
    >
      {children}
    </g>
  )
}

function endFilling() {
  geometryFillState.isGeoFillingMode = false
  // Once more: the first time the old state could still be read.
  geometryEvents.fireFillStateChanged(false)
  holdBackContextMenu()
}

/** A press beside all figures ends the fill mode. */
function useFillingEnd() {
  useEffect(() => {
    const press = () => {
      if (geometryFillState.isGeoFillingMode) endFilling()
    }
    document.addEventListener('mousedown', press)
    document.addEventListener('touchstart', press)
    return () => {
      document.removeEventListener('mousedown', press)
      document.removeEventListener('touchstart', press)
    }
  }, [])
}
