import type { Size } from '@shared/window-geometry'

const screenSharingMaxWidth = 375

const angles: Record<number, number> = { 1: 0, 2: 180, 3: 270, 4: 90 }
const isSideways = (orientation: number) => orientation === 3 || orientation === 4

/** No wider than a phone, no higher than the screen. */
function fitUpright({ width, height }: Size, screenHeight: number): Size {
  const fitting = Math.min(width, screenSharingMaxWidth)
  return { width: Math.round(fitting), height: Math.round(Math.min((fitting * height) / width, screenHeight)) }
}

/** The window for a picture of that size. It turns with the phone, once that has told how it is held. */
export function fitWindow(picture: Size, screenHeight: number, orientation?: number): Size {
  if (orientation === undefined) return fitUpright(picture, screenHeight)
  const [short, long] = [picture.width, picture.height].sort((a, b) => a - b)
  const { width, height } = fitUpright({ width: short, height: long }, screenHeight)
  return isSideways(orientation) ? { width: height, height: width } : { width, height }
}

const isWide = ({ width, height }: Size) => width > height
const isHigh = ({ width, height }: Size) => height > width

/**
 * How the picture stands upright in the window. Some phones turn their picture themselves, others send it as it lies;
 * `swapped`: its width runs along the window's height.
 */
export function turnPicture(orientation = 1, window?: Size, picture?: Size): { angle: number; swapped: boolean } {
  const isUpright = window && picture && ((isWide(window) && isWide(picture)) || (isHigh(window) && isHigh(picture)))
  if (isUpright) return { angle: 0, swapped: false }
  return { angle: angles[orientation] ?? 0, swapped: isSideways(orientation) }
}

/** Phones send smaller pictures while the network is slow; the window doesn't follow that. */
export const keepLargest = (next: Size) => (largest?: Size) =>
  largest && isWide(largest) === isWide(next) && largest.width > next.width ? largest : next
