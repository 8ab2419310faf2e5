import type { Size } from '../../../kernel/base/PositionInfo'

/** Touch screens report the size of a contact each in their own way. Radii are in pixels. */
export interface PalmLimits {
  isLinux: boolean
  /** Both radii of a palm are larger. */
  small: number
  /** At least one of them is larger than this, too. */
  big: number
}

/** Nothing where the size of contacts tells nothing. */
export function palmLimits(userAgent: string, pixelRatio: number): PalmLimits | undefined {
  if (/windows/i.test(userAgent)) return { isLinux: false, small: 15, big: Math.max(40 / pixelRatio, 25) }
  if (!/linux/i.test(userAgent) || /android/i.test(userAgent)) return undefined
  if (pixelRatio === 1) return { isLinux: true, small: 333.25, big: 488.25 }
  const [small, big] = pixelRatio >= 1.24 && pixelRatio <= 1.3 ? [53.75, 87.5] : [21.5, 35]
  return { isLinux: true, small: small * pixelRatio * 6.2, big: big * pixelRatio * 6.2 }
}

type Contact = Pick<Touch, 'radiusX' | 'radiusY'>

export const isPalm = ({ radiusX, radiusY }: Contact, { small, big }: PalmLimits) =>
  Math.min(radiusX, radiusY) > small && Math.max(radiusX, radiusY) > big

/** What a palm erases, in slide units. `pixelRatio` is the screen's, `scale` the slide's. */
export function palmEraserSize(
  { radiusX, radiusY }: Contact,
  { isLinux, big }: PalmLimits,
  pixelRatio: number,
  scale: number,
): Size {
  const beyond = Math.max(radiusX, radiusY) - big
  const width = isLinux
    ? Math.min(Math.floor(radiusX / scale / pixelRatio / 4), 80)
    : 60 + 10 * [10, 20, 30].filter((step, index) => (index === 0 ? beyond >= step : beyond > step)).length
  return { width, height: (width * 57) / 38 }
}
