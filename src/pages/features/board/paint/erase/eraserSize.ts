/*
 * Holds the limits of an eraser's size and fits any wanted size to them, letting the larger side
 * decide and deriving the other from the ratio.
 */
import type { Size } from '@shared/geometry'

/**
 * maxSize limits the side that decides, so a height derived from the width can reach 150.
 */
export const paintEraserSize = { width: 38, height: 57, ratio: 2 / 3, maxSize: 100 }

const between = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

/** The size of an eraser, half as high again as it is wide. */
export function fitEraserSize({ width: anyWidth = 0, height: anyHeight = 0 }: Partial<Size>): Size {
  const { width: leastWidth, height: leastHeight, ratio, maxSize } = paintEraserSize
  const [givenWidth, givenHeight] = [Math.round(anyWidth), Math.round(anyHeight)]
  if (givenWidth > givenHeight) {
    const width = between(givenWidth, leastWidth, maxSize)
    return { width, height: width / ratio }
  }
  const height = between(givenHeight, leastHeight, maxSize)
  return { width: height * ratio, height }
}
