/*
 * Draws the round handles of widget boxes, and the rotate handle that is built from one plus a
 * line. Sizes and colours come from the shared box constants unless a `pointStyle` replaces them
 * one by one.
 */
import type { ComponentProps } from 'react'
import { sdkAssets } from '../../assets/sdkAssets'
import { widgetBoxConstants } from '../../kernel/constants/widgetBox'
import './widgets.css'

export interface PointStyle {
  color?: string
  width?: string | number
  height?: string | number
  backgroundColor?: string
}

/** A round handle. */
export function StyledWidgetPoint({
  pointStyle = {},
  className = '',
  style,
  ...point
}: ComponentProps<'div'> & { pointStyle?: PointStyle }) {
  const { handleSize, color } = widgetBoxConstants
  const look = {
    borderColor: pointStyle.color ?? color,
    width: pointStyle.width ?? handleSize,
    height: pointStyle.height ?? handleSize,
    backgroundColor: pointStyle.backgroundColor ?? '#fff',
  }
  // `style` is spread last, so it wins over `pointStyle` and the defaults. The trim drops the
  // space left by an empty `className`.
  return <div {...point} className={`orvu-widget-point ${className}`.trimEnd()} style={{ ...look, ...style }} />
}

/**
 * The two numbers are the cursor's hot spot in the image; `auto` is used when the image can't be.
 */
const turnCursor = `url("${sdkAssets.orvu_images_widget_ic_spin}") 16 16, auto`

/** The handle above a box that turns it, on its stem. `pos` tells handles apart. */
export function RotatePoint({ pointStyle = {}, pos }: { pointStyle?: PointStyle; pos: string }) {
  return (
    <>
      <StyledWidgetPoint
        className="orvu-rotate-point"
        pointStyle={pointStyle}
        data-pos={pos}
        data-orvu-cursor={turnCursor}
      />
      <div className="orvu-rotate-line" style={{ backgroundColor: pointStyle.color ?? widgetBoxConstants.color }} />
    </>
  )
}
