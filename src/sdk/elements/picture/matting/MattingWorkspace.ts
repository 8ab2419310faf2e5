import { clamp, isEqual } from 'lodash-es'
import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import { sizeRatio } from '../region/displayRegion'
import { floodFill } from './floodFill'

const CLICK_TOLERANCE = 30
const LARGEST_TOLERANCE = 60

interface Gesture {
  from: Point
  to: Point
  /** The pixel that was pressed. */
  seed: number
  /** The pixels that the gesture takes away. */
  taken: Int32Array
}

/** The image while its background is being removed. Points are those of the slide. */
export class MattingWorkspace {
  /** Whether anything was taken away. */
  isChanged = false
  private context: CanvasRenderingContext2D
  /** What the finished gestures have left. */
  private left: ImageData
  private gesture?: Gesture

  /** `box` is where the canvas lies on the slide. */
  constructor(
    canvas: HTMLCanvasElement,
    image: HTMLImageElement,
    private box: Rect,
  ) {
    const { width, height } = canvas
    this.context = canvas.getContext('2d')!
    this.context.drawImage(image, 0, 0, width, height)
    this.left = this.context.getImageData(0, 0, width, height)
  }

  press(point: Point) {
    const seed = this.pixelAt(point)
    this.gesture = { from: point, to: point, seed, taken: floodFill(this.left, seed, CLICK_TOLERANCE) }
  }

  /** The further away from the press, the more colours go. */
  drag(point: Point) {
    const { gesture, left } = this
    // Browsers also tell of moves that lead nowhere.
    if (!gesture || isEqual(point, gesture.to)) return
    gesture.to = point
    const distance = Math.hypot(point.x - gesture.from.x, point.y - gesture.from.y)
    gesture.taken = floodFill(left, gesture.seed, Math.min(distance, LARGEST_TOLERANCE))
    const preview = new ImageData(left.data.slice(), left.width)
    this.show(preview, gesture.taken)
  }

  release() {
    if (!this.gesture) return
    this.show(this.left, this.gesture.taken)
    this.gesture = undefined
    this.isChanged = true
  }

  private show(image: ImageData, taken: Int32Array) {
    const pixels = new Uint32Array(image.data.buffer)
    for (const index of taken) pixels[index] = 0
    this.context.putImageData(image, 0, 0)
  }

  private pixelAt({ x, y }: Point): number {
    const { width, height } = this.left
    const { widthRatio, heightRatio } = sizeRatio(this.box, this.left)
    const column = clamp(Math.floor((x - this.box.x) * widthRatio), 0, width - 1)
    const row = clamp(Math.floor((y - this.box.y) * heightRatio), 0, height - 1)
    return row * width + column
  }
}
