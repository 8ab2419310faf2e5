export interface ImageOptions {
  canvasBgColor?: string
  format?: string
  quality?: number
  /** As fine as the canvas is drawn, not in the page's pixels. */
  useDpi?: boolean
  /** Degrees, against the clock. */
  rotateAngle?: number
}

interface Area {
  x: number
  y: number
  width: number
  height: number
}

/** A part of a canvas as a picture, in front of a background. The area is in the page's pixels. */
export function canvasToDataUrl(source: HTMLCanvasElement, area: Area, pixelScale: number, options: ImageOptions) {
  const { canvasBgColor, format = 'image/jpeg', quality = 0.9, useDpi = true, rotateAngle = 0 } = options
  const { x, y, width, height } = area
  const scale = useDpi ? pixelScale : 1
  const picture = document.createElement('canvas')
  picture.width = width * scale
  picture.height = height * scale
  const context = picture.getContext('2d')!
  context.scale(scale, scale)
  if (canvasBgColor) {
    context.fillStyle = canvasBgColor
    context.fillRect(0, 0, width, height)
  }
  context.translate(width / 2, height / 2)
  context.rotate((-rotateAngle * Math.PI) / 180)
  const [left, top, wide, high] = [x, y, width, height].map((length) => length * pixelScale)
  context.drawImage(source, left, top, wide, high, -width / 2, -height / 2, width, height)
  return picture.toDataURL(format, quality)
}
