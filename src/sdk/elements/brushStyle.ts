import type { SaveRecord } from '../model/SaveRecord'

const gradient = ({ startPoint, endPoint, gradientStops = [] }: SaveRecord) => {
  const [dx, dy] = startPoint && endPoint ? [endPoint.x - startPoint.x, endPoint.y - startPoint.y] : [1, 0]
  // CSS counts from upwards, clockwise.
  const degrees = (Math.atan2(dy, dx) * 180) / Math.PI + 90
  const stops = gradientStops.map(({ color, offset }: SaveRecord) => `${color} ${offset * 100}%`)
  return `linear-gradient(${degrees}deg, ${stops.join(', ')})`
}

/** A stored brush as a CSS background. */
export function brushStyle(brush: SaveRecord | undefined): string | undefined {
  if (brush?._type === 'LinearGradientBrush') return gradient(brush)
  return brush?.color
}

/** For where only one colour will do. */
export function brushColor(brush: SaveRecord | undefined): string | undefined {
  return brush?.color ?? brush?.gradientStops?.[0]?.color
}
