import { convertToRgba } from './convertToRgba'
import type { PlanarFrame } from './planarFrame'

type Canvas = HTMLCanvasElement | OffscreenCanvas

/** Shows pictures on a canvas. */
export interface FrameSink {
  drawFrame(frame: PlanarFrame): void
  clear(): void
}

/** Converts the colours itself and leaves the scaling to the canvas. */
export class SoftwareFrameSink implements FrameSink {
  private readonly context: CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D
  /** As large as the frames. */
  private image: ImageData | undefined
  private pixels = new Int32Array(0)
  private scratch: Canvas | undefined

  /** `resampleCanvas`: where there is no document to make one. */
  constructor(
    private readonly canvas: Canvas,
    { resampleCanvas }: { resampleCanvas?: Canvas } = {},
  ) {
    this.context = contextOf(canvas)
    this.scratch = resampleCanvas
  }

  drawFrame(frame: PlanarFrame) {
    const { width, height, cropLeft, cropTop, cropWidth, cropHeight, displayWidth, displayHeight } = frame.format
    resize(this.canvas, displayWidth, displayHeight)
    if (this.image?.width !== width || this.image.height !== height) {
      this.image = new ImageData(width, height)
      this.pixels = new Int32Array(this.image.data.buffer)
    }
    convertToRgba(frame, this.pixels)

    const put = (context: typeof this.context) =>
      context.putImageData(this.image!, -cropLeft, -cropTop, cropLeft, cropTop, cropWidth, cropHeight)
    if (cropWidth === displayWidth && cropHeight === displayHeight) return put(this.context)

    this.scratch ??= document.createElement('canvas')
    resize(this.scratch, cropWidth, cropHeight)
    put(contextOf(this.scratch))
    this.context.imageSmoothingEnabled = true
    this.context.imageSmoothingQuality = 'high'
    this.context.drawImage(this.scratch, 0, 0, displayWidth, displayHeight)
  }

  clear() {
    this.context.clearRect(0, 0, this.canvas.width, this.canvas.height)
  }
}

/** Setting the size empties a canvas, even when it stays the same. */
function resize(canvas: Canvas, width: number, height: number) {
  if (canvas.width !== width) canvas.width = width
  if (canvas.height !== height) canvas.height = height
}

function contextOf(canvas: Canvas) {
  const context = canvas.getContext('2d') as CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D | null
  if (!context) throw new Error('This canvas already shows something else.')
  return context
}
