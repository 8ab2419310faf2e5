/*
 * Turns a point of the slide into stage coordinates through a hook and sets them as the left and
 * top of a wrapper around its children.
 */
import type { ReactNode } from 'react'
import { useWidgetLocationInStage } from './widgetPositionHooks'
import './widgets.css'

interface WidgetLocationWrapperProps {
  locationXInSlide: number
  locationYInSlide: number
  isVisible?: boolean
  children?: ReactNode
}

/** Puts its content at a point of the slide. Hidden, it stays mounted. */
export function WidgetLocationWrapper({
  locationXInSlide,
  locationYInSlide,
  isVisible = true,
  children,
}: WidgetLocationWrapperProps) {
  // Runs whatever `isVisible` says, so hidden content is positioned too.
  const { x, y } = useWidgetLocationInStage({ x: locationXInSlide, y: locationYInSlide })
  return (
    <div className="orvu-widget-location" style={{ left: x, top: y, opacity: isVisible ? 1 : 0 }}>
      {children}
    </div>
  )
}
