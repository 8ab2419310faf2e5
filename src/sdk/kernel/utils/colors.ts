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

/** White for what isn't a colour. */
export function normalizeColor(color: string): Rgba {
  if (/^rgba?\(/.test(color)) {
    const [r, g, b, a] = color.slice(color.indexOf('(') + 1, color.lastIndexOf(')')).split(',')
    const alpha = parseFloat(a)
    return { r: parseInt(r, 10), g: parseInt(g, 10), b: parseInt(b, 10), a: Number.isNaN(alpha) ? 1 : alpha }
  }
  if (!color.startsWith('#')) return { r: 255, g: 255, b: 255, a: 1 }
  const { r, g, b, a } = hexColor(color)
  return { r, g, b, a: Number.isNaN(a) ? 1 : Number(a.toFixed(2)) }
}

/** From 0 for black to 1 for white. */
export function getGrayLevel(color: string): number {
  if (!color.startsWith('rgba') && !color.startsWith('#')) return 1
  const { r, g, b } = normalizeColor(color)
  return (0.299 * r + 0.587 * g + 0.114 * b) / 255
}

/** The colour of an "rgb(" or "rgba(" text with another alpha; other texts stay as they are. */
export function convertToRgba(color: string, alpha: number | string): string {
  const numbers = /\(\s*(\d+)\D+(\d+)\D+(\d+)/.exec(color)
  return numbers ? `rgba(${numbers.slice(1).join(', ')}, ${alpha})` : color
}
