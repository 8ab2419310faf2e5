/*
 * Turns colours from the file's hex digits into CSS texts and back, and joins gradient stops into
 * CSS gradients. formatColor is the way in and hexRgba2HexArgb the way out.
 */
import tinycolor from 'tinycolor2'

/** In memory colours are CSS texts. The file has eight digits with alpha first, glows alone have it last. */

export function hexRgba2HexRgba(color: string): string {
  return tinycolor(color).toHex8String()
}

export function hexRgba2HexArgb(color: string): string {
  // toHex8 puts alpha last and has no "#", so "ff000080" becomes "#80ff0000".
  const digits = tinycolor(color).toHex8()
  return `#${digits.slice(6)}${digits.slice(0, 6)}`
}

/** "#80FF0000" becomes "rgba(255, 0, 0, 0.5)". */
export function formatColor(color: string): string
export function formatColor(color: string | undefined): string | undefined
export function formatColor(color: string | undefined): string | undefined {
  if (!color) return color
  // Eight characters can't hold "#" and eight digits, so there is no leading alpha to move.
  if (color.length <= 8) return tinycolor(color).toRgbString()
  // A longer text without "#" counts as CSS already, so formatting a colour twice does no harm.
  if (!color.startsWith('#')) return color
  return tinycolor(`#${color.slice(3)}${color.slice(1, 3)}`).toRgbString()
}

interface Gradient {
  gradientStops: readonly { color: string; offset: number }[]
}

export function formatLinearGradientColor(gradient: Gradient): string {
  return `linear-gradient(${stopsOf(gradient)})`
}

export function formatRadialGradientColor(gradient: Gradient): string {
  return `radial-gradient(${stopsOf(gradient)})`
}

function stopsOf({ gradientStops }: Gradient): string {
  // An offset of 0.25 is written as "25%".
  return gradientStops.map(({ color, offset }) => `${color} ${offset * 100}%`).join(',')
}
