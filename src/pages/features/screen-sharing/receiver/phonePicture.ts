import type { Size } from '@shared/window-geometry'

export const screenSharingMaxWidth = 375

/** The window for a picture of that size: no wider than a phone, no higher than the screen. */
export function fitWindow(picture: Size, screenHeight: number): Size {
  const width = Math.min(picture.width, screenSharingMaxWidth)
  const height = Math.min((width * picture.height) / picture.width, screenHeight)
  return { width: Math.round(width), height: Math.round(height) }
}

const angles: Record<number, number> = { 1: 0, 2: 180, 3: 270, 4: 90 }
const isSideways = (orientation: number) => orientation === 3 || orientation === 4

/** The window turns with the phone. */
export function turnWindow({ width, height }: Size, orientation: number): Size {
  const [short, long] = [Math.min(width, height), Math.max(width, height)]
  return isSideways(orientation) ? { width: long, height: short } : { width: short, height: long }
}

const isWide = ({ width, height }: Size) => width > height
const isHigh = ({ width, height }: Size) => height > width

/**
 * How the picture stands upright in the window. Some phones turn their picture themselves, others send it as it lies;
 * `swapped`: its width runs along the window's height.
 */
export function turnPicture(orientation: number, window?: Size, picture?: Size): { angle: number; swapped: boolean } {
  const isUpright = window && picture && ((isWide(window) && isWide(picture)) || (isHigh(window) && isHigh(picture)))
  if (isUpright) return { angle: 0, swapped: false }
  return { angle: angles[orientation] ?? 0, swapped: isSideways(orientation) }
}
