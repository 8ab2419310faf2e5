import { useMemo, type CSSProperties } from 'react'
import { os } from '../kernel/utils/os'

/** How a picture lies in the shape that it was cropped to. */
export interface ShapeCropTransform {
  offsetXInPixel: number
  offsetYInPixel: number
  widthScaleRatio: number
  heightScaleRatio: number
}

/** The part of a picture that is shown. */
export interface DisplayRegion {
  widthScaleRatio: number
  heightScaleRatio: number
  leftPositionRatio: number
  topPositionRatio: number
}

const wholePicture: DisplayRegion = {
  widthScaleRatio: 1,
  heightScaleRatio: 1,
  leftPositionRatio: 0,
  topPositionRatio: 0,
}

function shapeTransform({ offsetXInPixel, offsetYInPixel, widthScaleRatio, heightScaleRatio }: ShapeCropTransform) {
  return `translate(${offsetXInPixel}px,${offsetYInPixel}px) scale(${widthScaleRatio},${heightScaleRatio})`
}

/** Places a picture in its box so that only the wanted part shows. */
export function useImageTransformStyle(
  region: DisplayRegion = wholePicture,
  shapeCrop?: ShapeCropTransform,
): CSSProperties {
  return useMemo(() => {
    const { widthScaleRatio, heightScaleRatio, leftPositionRatio, topPositionRatio } = region
    const shown = `scale(${widthScaleRatio},${heightScaleRatio}) translate(${-100 * leftPositionRatio}%,${-100 * topPositionRatio}%)`
    return {
      position: 'absolute',
      width: '100%',
      height: '100%',
      transform: `${shapeCrop ? shapeTransform(shapeCrop) : ''} ${shown}`,
      transformOrigin: 'left top',
      imageRendering: '-webkit-optimize-contrast' as CSSProperties['imageRendering'],
      pointerEvents: os.isMobile ? 'none' : 'auto',
    }
  }, [region, shapeCrop])
}
