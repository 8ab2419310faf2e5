import type { Size } from '../../kernel/base/PositionInfo'

/** By the stage's shorter side in pixels: the smaller the stage, the larger the share that its controls take. */
const shares = [
  { below: 321, base: 0.6, strip: 0.4, thumbnail: 0.29 },
  { below: 415, base: 0.55, strip: 0.328, thumbnail: 0.235 },
  { below: 521, base: 0.5, strip: 0.318, thumbnail: 0.215 },
  { below: 621, base: 0.45, strip: 0.308, thumbnail: 0.205 },
  { below: Infinity, base: 0.4, strip: 0.3, thumbnail: 0.185 },
]

/** Sizes of the page switcher and of its strip of thumbnails. */
export function mobileSizes({ width, height }: Size) {
  const shorterSide = Math.min(width, height)
  const share = shares.find(({ below }) => shorterSide < below)!
  const base = shorterSide * share.base
  const thumbnailWidth = shorterSide * share.thumbnail
  return {
    isPortrait: height > width,
    shorterSide,
    base,
    scale: (0.07 * base) / 14,
    strip: shorterSide * share.strip,
    thumbnail: { width: thumbnailWidth, height: 0.57 * thumbnailWidth },
  }
}
