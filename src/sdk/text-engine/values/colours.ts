export interface Rgba {
  r: number
  g: number
  b: number
  a?: number
}

/** Turns the alpha-first order of stored colours (#AARRGGBB) into the order of CSS (#RRGGBBAA). */
export function ahexColorFormat(colour: string): string {
  return /^#[\da-f]{8}/i.test(colour) ? `#${colour.slice(3)}${colour.slice(1, 3)}` : colour
}

/** A hexadecimal colour as CSS text, or as its channels. Any other text comes back unchanged. */
export function ahexFormat(colour: string): string
export function ahexFormat(colour: string, asRecord: false): string
export function ahexFormat(colour: string, asRecord: true): Rgba | string
export function ahexFormat(colour: string, asRecord = false): Rgba | string {
  if (!colour.startsWith('#')) return colour

  const digits = colour.slice(1)
  const [r, g, b, alpha] =
    digits.length >= 6
      ? [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4, 6), digits.slice(6, 8)].map(readPair)
      : Array.from(digits.slice(0, 4), readPair)
  const hasAlpha = alpha !== undefined && !Number.isNaN(alpha)
  const a = hasAlpha ? alphaText(alpha / 255) : undefined

  if (asRecord) return { r, g, b, a: a === undefined ? undefined : Number(a) }
  return a === undefined ? `rgb(${r}, ${g}, ${b})` : `rgba(${r}, ${g}, ${b}, ${a})`
}

/** Any colour text as channels. A colour name stays a text, and no colour gives null. */
export function normalizeColor(colour?: string | null): Rgba | string | null {
  if (!colour) return null

  const channels = /^rgba?\((.*)\)/.exec(colour)?.[1].split(',')
  if (channels) {
    const [r, g, b] = channels.map((channel) => Number.parseInt(channel, 10))
    return { r, g, b, a: channels.length > 3 ? Number.parseFloat(channels[3]) : 1 }
  }

  const read = ahexFormat(colour, true)
  return typeof read === 'string' ? read : { ...read, a: read.a ?? 1 }
}

/** Both colours must have passed through `normalizeColor`. Names compare with their case. */
export function normalizeColorEquals(first?: Rgba | string | null, second?: Rgba | string | null): boolean {
  if (!first || !second) return !first && !second
  if (typeof first === 'string' || typeof second === 'string') return first === second
  return first.r === second.r && first.g === second.g && first.b === second.b && first.a === second.a
}

export function isSameColour(first?: string | null, second?: string | null): boolean {
  if (first && first === second) return true
  return normalizeColorEquals(normalizeColor(first), normalizeColor(second))
}

/** A single digit stands for a pair of it. */
const readPair = (digits: string) => Number.parseInt(digits.length === 1 ? digits + digits : digits, 16)

const alphaText = (alpha: number) => (alpha > 0 && alpha < 1 ? alpha.toFixed(2) : String(alpha))
