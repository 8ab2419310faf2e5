import { forwardRef, type ReactNode } from 'react'
import type { SlideModel } from '../SlideModel'
import './SlideBox.css'

interface SlideBoxProps {
  model: SlideModel
  /** Pixels for each slide unit. */
  scale: number
  overflow?: 'unset' | 'hidden'
  backgroundColor?: string
  slideId?: string
  children?: ReactNode
}

/** The slide as it lies on the screen. */
export const SlideBox = forwardRef<HTMLDivElement, SlideBoxProps>(function SlideBox(
  { model, scale, overflow = 'unset', backgroundColor, slideId, children },
  ref,
) {
  const { width, height } = model.ctrlSlide.getSlideSize()
  return (
    <div
      ref={ref}
      className="orvu-slide"
      data-slide-id={slideId}
      style={{ width: width * scale, height: height * scale, overflow, backgroundColor }}
    >
      {children}
    </div>
  )
})

interface ScaledLayerProps {
  model: SlideModel
  scale: number
  id?: string
  className?: string
  children?: ReactNode
}

/** Holds content in slide units and scales it as a whole. */
export function ScaledLayer({ model, scale, id, className = '', children }: ScaledLayerProps) {
  const { width, height } = model.ctrlSlide.getSlideSize()
  return (
    <div id={id} className={`orvu-slide-layer ${className}`} style={{ width, height, transform: `scale(${scale})` }}>
      {children}
    </div>
  )
}
