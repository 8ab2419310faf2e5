const sizePx = 64

/** A picture file in the form of the property `_NET_WM_ICON`: width, height, then ARGB pixels. */
export async function readIcon(path: string): Promise<number[]> {
  const { default: sharp } = await import('sharp')
  const { data } = await sharp(path)
    .resize(sizePx, sizePx, { fit: 'contain', background: { r: 0, g: 0, b: 0, alpha: 0 } })
    .ensureAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true })
  const pixels = Array.from({ length: sizePx * sizePx }, (_, index) => {
    const [r, g, b, a] = data.subarray(index * 4)
    return ((a << 24) | (r << 16) | (g << 8) | b) >>> 0
  })
  return [sizePx, sizePx, ...pixels]
}
