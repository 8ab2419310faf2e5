import type { SaveRecord } from '../kernel/base/SaveRecord'

/** Of a stored brush, for where only one colour will do. */
export function brushColor(brush: SaveRecord | undefined): string | undefined {
  return brush?.color ?? brush?.gradientStops?.[0]?.color
}
