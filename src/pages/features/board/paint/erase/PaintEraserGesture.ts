/*
 * Decides from the size and pressure of a touch whether it is a palm, and then how large an eraser
 * it gets. Everything depends on whether the board's size is known: if so, touches are measured in
 * the hardware's units and converted to the screen, otherwise size times pressure serves as an
 * estimate. Either way the eraser stands upright, half as high again as wide.
 */
import type { Touch } from '../input/PaintInput'

/** The size of the touch hardware, in the measure in which it reports touches. */
export type GetTouchBoardConfig = () => { boardWidth?: number; boardHeight?: number } | undefined

interface Display {
  devicePixelRatio: number
  width: number
  height: number
}

const ratio = 1.5
const smallestEraser = { width: 48, height: 72 }

/** Tells a palm from a finger, and how large the eraser is that it stands for. */
export class PaintEraserGesture {
  /**
   * Stays undefined unless both sides are given and not zero, since getRealEraseStyle divides by
   * them.
   */
  private readonly board: { width: number; height: number } | undefined

  constructor(
    getTouchBoardConfig: GetTouchBoardConfig | undefined,
    private readonly display: Display = { ...readDisplay() },
  ) {
    const { boardWidth, boardHeight } = getTouchBoardConfig?.() ?? {}
    if (boardWidth && boardHeight) this.board = { width: boardWidth, height: boardHeight }
  }

  OnIsEraserGestureByInputArgs({ width, height, pressure }: Touch): boolean {
    const { devicePixelRatio: scale } = this.display
    if (this.board) return Math.max(width, height) * scale >= 450 && Math.min(width, height) * scale >= 300
    // A light touch counts as half pressed. At a scale of 1 the threshold is 268.75, so 300 at 0.9
    // passes with 270, and 300 at 0.3 fails with 150.
    const strength = Math.max(pressure, 0.5)
    const threshold = this.palmThreshold()
    return width * strength > threshold && height * strength > threshold
  }

  generateEraseStyle(touch: Touch) {
    return this.board ? this.getRealEraseStyle(touch, this.board) : this.getImitateEraseStyle(touch)
  }

  private palmThreshold() {
    const { devicePixelRatio: scale } = this.display
    if (scale === 1) return 53.75 * 5
    if (scale >= 1.24 && scale <= 1.3) return (53.75 * 6.2) / scale
    return (21.5 * 6.2) / scale
  }

  private getRealEraseStyle(touch: Touch, board: { width: number; height: number }) {
    const { devicePixelRatio: scale, width, height } = this.display
    const sides = [(touch.width * width * scale) / board.width, (touch.height * height * scale) / board.height]
    let short = Math.min(...sides)
    let long = Math.max(...sides)
    // The side that is too short for the shape grows, and neither shrinks: 250 x 160 becomes
    // 166.67 x 250, whichever way the palm lay.
    if (long < ratio * short) long = ratio * short
    else short = long / ratio
    return short < smallestEraser.width ? smallestEraser : { width: short, height: long }
  }

  private getImitateEraseStyle({ width, pressure }: Touch) {
    // 300 at a pressure of 0.9 gives 270 / 4.8 = 56.25, so 56 x 84. The largest is 100 x 150.
    const side = Math.min(Math.floor((width * Math.max(pressure, 0.5)) / 4 / 1.2), 100)
    return { width: side, height: ratio * side }
  }
}

const readDisplay = () => ({ devicePixelRatio: devicePixelRatio || 1, width: screen.width, height: screen.height })
