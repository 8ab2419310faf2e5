import tinycolor from 'tinycolor2'

export interface Rgba {
  r: number
  g: number
  b: number
  /** From 0 to 1. */
  a: number
}

/** Of "#rgb", "#rgba", "#rrggbb" or "#rrggbbaa"; alpha is NaN where the text has none. */
function hexColor(color: string): Rgba {
  const digits = color.slice(1)
  const parts = digits.length >= 6 ? digits.match(/..?/g)! : [...digits]
  const [r, g, b, a] = [0, 1, 2, 3].map((index) => {
    const part = parts[index] ?? ''
    return parseInt(part.length === 1 ? part + part : part, 16)
  })
  return { r, g, b, a: a / 255 }
}

/** "#ff000080" becomes "rgba(255, 0, 0, 0.50)". Texts without "#" stay as they are. */
export function ahexFormat(color: string): string
export function ahexFormat(color: string, asRecord: true): string | (Omit<Rgba, 'a'> & { a: number | string })
export function ahexFormat(color: string, asRecord = false) {
  if (!color.startsWith('#')) return color
  const { r, g, b, a: exact } = hexColor(color)
  const a = exact > 0 && exact < 1 ? exact.toFixed(2) : exact
  if (asRecord) return { r, g, b, a }
  return Number.isNaN(exact) ? `rgb(${r}, ${g}, ${b})` : `rgba(${r}, ${g}, ${b}, ${a})`
}

/** White for what isn't a colour, and for "transparent". */
export function normalizeColor(color: string): Rgba {
  const read = tinycolor(color)
  if (!read.isValid() || color === 'transparent') return { r: 255, g: 255, b: 255, a: 1 }
  const { r, g, b, a } = read.toRgb()
  return { r, g, b, a: Number(a.toFixed(2)) }
}

/** From 0 for black to 1 for white, which also stands for what can't be seen. */
export function getGrayLevel(color: string): number {
  const read = tinycolor(color)
  return read.isValid() && read.getAlpha() > 0 ? read.getBrightness() / 255 : 1
}

/** The colour of an "rgb(" or "rgba(" text with another alpha; other texts stay as they are. */
export function convertToRgba(color: string, alpha: number | string): string {
  const numbers = /\(\s*(\d+)\D+(\d+)\D+(\d+)/.exec(color)
  return numbers ? `rgba(${numbers.slice(1).join(', ')}, ${alpha})` : color
}
