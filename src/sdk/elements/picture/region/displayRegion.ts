import { useMemo } from 'react'
import type { Rect, Size } from '../../../kernel/base/PositionInfo'
import type { DisplayRegion as RuntimeDisplayRegion } from '../../../ui/useImageTransformStyle'
import type { PictureRegion, Rectangle } from '../pictureRecords'

type Bounds = Omit<Rectangle, '_type'>

/** The box around what is shown, in pixels of the image. */
export function regionBounds(region: PictureRegion): Bounds {
  if (region._type !== 'Ellipse') return region
  const { centerX, centerY, radiusX, radiusY } = region
  return { left: centerX - radiusX, top: centerY - radiusY, width: 2 * radiusX, height: 2 * radiusY }
}

/** The region of that kind in a box, the reverse of `regionBounds`. */
export function regionIn({ left, top, width, height }: Bounds, kind: PictureRegion['_type']): PictureRegion {
  if (kind !== 'Ellipse') return { _type: 'Rectangle', left, top, width, height }
  const [radiusX, radiusY] = [width / 2, height / 2]
  return { _type: 'Ellipse', centerX: left + radiusX, centerY: top + radiusY, radiusX, radiusY }
}

/** Moves and sizes the region with an image that was redrawn at another size. */
export function scaledRegion(region: PictureRegion, { x, y }: { x: number; y: number }): PictureRegion {
  if (region._type !== 'Ellipse') {
    const { left, top, width, height } = region
    return { ...region, left: left * x, top: top * y, width: width * x, height: height * y }
  }
  const { centerX, centerY, radiusX, radiusY } = region
  return { ...region, centerX: centerX * x, centerY: centerY * y, radiusX: radiusX * x, radiusY: radiusY * y }
}

/** Places the image so that the region fills the picture's box. Nothing without a region that has an area. */
export function runtimeDisplayRegion(
  region: PictureRegion | undefined,
  imageSize: Size | undefined,
): RuntimeDisplayRegion | undefined {
  const { left, top, width, height } = region ? regionBounds(region) : { left: 0, top: 0, width: 0, height: 0 }
  if (!imageSize || !width || !height) return undefined
  return {
    leftPositionRatio: left / imageSize.width,
    topPositionRatio: top / imageSize.height,
    widthScaleRatio: imageSize.width / width,
    heightScaleRatio: imageSize.height / height,
  }
}

/** How the box of the image is clipped: by the shapes that crop the picture, if any, else by the region's kind. */
export function usePictureClipPath(clipPathResourceUrl: string | undefined, region: PictureRegion | undefined) {
  const kind = region?._type
  return useMemo(() => {
    if (clipPathResourceUrl) return clipPathResourceUrl
    if (!kind) return 'none'
    return kind === 'Ellipse' ? 'ellipse()' : 'inset(0)'
  }, [clipPathResourceUrl, kind])
}

export interface FullPicturePlacement {
  displayL: number
  displayT: number
  displayW: number
  displayH: number
}

/** Where the whole image would lie, seen from the corner of the picture's box and in its units. */
export function computeFullPicturePlacement({
  width,
  height,
  originWidth,
  originHeight,
  displayRegion,
}: Size & { originWidth: number; originHeight: number; displayRegion?: PictureRegion }): FullPicturePlacement {
  const bounds = displayRegion && regionBounds(displayRegion)
  if (!bounds?.width || !bounds.height) return { displayL: 0, displayT: 0, displayW: width, displayH: height }
  const scaleX = width / bounds.width
  const scaleY = height / bounds.height
  return {
    displayL: -bounds.left * scaleX,
    displayT: -bounds.top * scaleY,
    displayW: originWidth * scaleX,
    displayH: originHeight * scaleY,
  }
}

export function sizeRatio(reference: Size, current: Size) {
  return { widthRatio: current.width / reference.width, heightRatio: current.height / reference.height }
}

/** An ellipse that fills a box of that size, as path data. */
export function ellipsePath({ width, height }: Size): string {
  const [radiusX, radiusY] = [width / 2, height / 2]
  const half = (x: number) => `A${radiusX} ${radiusY} 0 0 1 ${x} ${radiusY}`
  return `M0 ${radiusY}${half(width)}${half(0)}Z`
}

/** The region as a canvas takes it. */
export function regionRect({ left, top, width, height }: Bounds): Rect {
  return { x: left, y: top, width, height }
}
