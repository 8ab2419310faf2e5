import type { PaintLayer } from '../layer/PaintLayer'
import { canvasToDataUrl, type ImageOptions } from './canvasToDataUrl'
import { getRoamImage } from './roamImage'

export interface ImageRequest {
  exportType: 'image'
  /** "double": the two halves. "roam": all of the drawing, also what is out of view. */
  mode?: 'pattern' | 'pencil' | 'double' | 'roam'
  option?: ImageOptions & {
    clearSelect?: boolean
    /** With "pattern": what lies on the top canvas becomes part of the lower one first. */
    useCanvas?: boolean
  }
}

/** The canvas as data URLs: one for "pattern" and "pencil", a list otherwise. */
export function exportImage(layer: PaintLayer, background: string, { mode, option = {} }: ImageRequest) {
  const { contextContainer, lowerCanvasEl, upperCanvasEl } = layer
  const [width, height] = [layer.getWidth(), layer.getHeight()]
  if (mode === 'roam') return [getRoamImage(layer, background)]
  if (mode === 'pattern' && option.useCanvas) contextContainer.drawImage(upperCanvasEl, 0, 0, width, height)

  const take = (x: number, wide: number, useDpi = false) =>
    canvasToDataUrl(lowerCanvasEl, { x, y: 0, width: wide, height }, layer.getRetinaScaling(), {
      ...option,
      useDpi,
      canvasBgColor: background,
    })
  if (mode === 'double') return [0, width / 2].map((x) => take(x, width / 2, option.useDpi ?? true))
  return mode ? take(0, width) : [take(0, width)]
}
