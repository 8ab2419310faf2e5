/*
 * Brings pictures to the board in two ways. createPicture wraps an element of the page in an
 * object and returns it to the caller, while paintImage loads a URL and draws it straight into the
 * pixels of the lower canvas, so that no object stands for it. Both can shrink the source with
 * fitInside, which needs the size that sizeOf reads.
 */
import { fabric } from 'fabric'
import type { PaintLayer } from '../layer/PaintLayer'
import { PaintPicture, type PictureElement, type PictureOptions } from '../layer/PaintPicture'
import { fitInside } from './fitInside'

const sizeWithoutPicture = { width: 258, height: 258 }

/**
 * The element's own pixels count, not its size on the page. A video reports 0 x 0 until its
 * metadata has arrived.
 */
const sizeOf = (element: PictureElement) => {
  if (element instanceof HTMLVideoElement) return { width: element.videoWidth, height: element.videoHeight }
  if (element instanceof HTMLImageElement) return { width: element.naturalWidth, height: element.naturalHeight }
  return { width: element.width, height: element.height }
}

/** The picture of a page's element, in the middle of what is seen. */
export function createPicture(layer: PaintLayer, options: PictureOptions): PaintPicture | undefined {
  const element = document.getElementById(options.elementId ?? '') as PictureElement | null
  if (!element) return undefined
  const natural = sizeOf(element)
  const canvas = { width: layer.getWidth(), height: layer.getHeight() }
  const size = natural.width && natural.height ? fitInside(natural, canvas) : sizeWithoutPicture
  const corner = new fabric.Point((canvas.width - size.width) / 2, (canvas.height - size.height) / 2)
  // The corner is in canvas pixels, but objects are placed in the scene: with the view moved by
  // 100 to the right, 213 becomes 113.
  const place = fabric.util.transformPoint(corner, fabric.util.invertTransform(layer.viewportTransform))
  const picture = new PaintPicture(element, { ...options, left: place.x, top: place.y })
  if (natural.width && natural.height)
    picture.set({ scaleX: size.width / natural.width, scaleY: size.height / natural.height })
  else picture.set(size)
  return picture
}

export interface PaintImageOptions {
  /** Empties the canvas first. */
  clear?: boolean
  /** Degrees, with the clock. */
  rotateAngle?: number
  /** Keeps the picture's shape instead of filling the canvas. */
  adaptSize?: boolean
}

/** Paints a picture onto the lower canvas when it has loaded. One that doesn't load changes nothing. */
export function paintImage(layer: PaintLayer, url: string, { clear, rotateAngle = 0, adaptSize }: PaintImageOptions) {
  const picture = new Image()
  // Has to come before src: an image from another origin loaded without it would taint the canvas,
  // and toDataURL would throw from then on.
  picture.crossOrigin = 'anonymous'
  picture.addEventListener('load', () => {
    const context = layer.contextContainer
    const canvas = { width: layer.getWidth(), height: layer.getHeight() }
    const { width, height } = adaptSize ? fitInside(sizeOf(picture), canvas, 1) : canvas
    if (clear) layer.clearContext(context)
    context.save()
    if (rotateAngle) {
      context.translate(canvas.width / 2, canvas.height / 2)
      context.rotate((rotateAngle * Math.PI) / 180)
      // The last step applies first: the picture's middle goes to the origin, is turned there, and
      // then moves to the middle of the canvas.
      context.translate(-width / 2, -height / 2)
    }
    context.drawImage(picture, 0, 0, width, height)
    context.restore()
  })
  picture.src = url
}
