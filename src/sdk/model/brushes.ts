import type { Point } from './PositionInfo'

export interface ColorBrush {
  _type: 'ColorBrush'
  color: string
}

export interface GradientStop {
  _type?: 'GradientStop'
  color: string
  /** From 0 to 1. */
  offset: number
}

export interface LinearGradientBrush {
  _type: 'LinearGradientBrush'
  startPoint: Point & { _type?: 'Point' }
  endPoint: Point & { _type?: 'Point' }
  opacity: number
  gradientStops: GradientStop[]
}

export function colorBrushCreator(color: string): ColorBrush {
  if (typeof color !== 'string') throw new Error(`[colorBrushCreator] color is not valid, color: ${String(color)}`)
  return { _type: 'ColorBrush', color }
}

export function LinearGradientBrushCreator(
  startPoint: Point,
  endPoint: Point,
  opacity: number,
  stops: readonly GradientStop[],
): LinearGradientBrush {
  return {
    _type: 'LinearGradientBrush',
    startPoint: { _type: 'Point', x: startPoint.x, y: startPoint.y },
    endPoint: { _type: 'Point', x: endPoint.x, y: endPoint.y },
    opacity,
    gradientStops: stops.map((stop) => ({ ...stop, _type: 'GradientStop' })),
  }
}
