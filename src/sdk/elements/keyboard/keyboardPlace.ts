import type { Point, Size } from '../../kernel/base/PositionInfo'

/** Px. */
export const keyboardSize = { width: 642, widthWithPunctuation: 840, height: 348 }

const GAP = 10

export interface KeyboardPlaceInput extends Partial<Point> {
  elWidth?: number
  elHeight?: number
  isShowPunctuation?: boolean
  slideWidth?: number
  slideHeight?: number
  /** Page pixels for each unit of the slide. */
  scaleRatio?: number
}

/** A corner for the keyboard beside an element; all in slide units. */
export function getKeyBoardXY({
  x = 0,
  y = 0,
  elWidth = 0,
  elHeight = 0,
  isShowPunctuation = false,
  slideWidth = 0,
  slideHeight = 0,
  scaleRatio = 1,
}: KeyboardPlaceInput): { keyBoardX: number; keyBoardY: number } {
  const width = (isShowPunctuation ? keyboardSize.widthWithPunctuation : keyboardSize.width) / scaleRatio
  const height = keyboardSize.height / scaleRatio
  const [right, bottom] = [x + elWidth, y + elHeight]
  const alignedX = x + width < slideWidth ? x : right - width
  const besideY = y + height > elHeight ? bottom - height : y
  const fitsLeft = x - width - GAP > 0
  const fitsRight = right + width + GAP < slideWidth

  if (bottom + height + GAP < slideHeight) return { keyBoardX: alignedX, keyBoardY: bottom + GAP }
  if (fitsRight && !fitsLeft) return { keyBoardX: right + GAP, keyBoardY: besideY }
  if (fitsLeft && !fitsRight) return { keyBoardX: x - width - GAP, keyBoardY: besideY }
  if (y > height) return { keyBoardX: alignedX, keyBoardY: y - height - GAP }
  return { keyBoardX: x, keyBoardY: 0 }
}

/** Half of the keyboard may stand outside of the stage, but its title bar never above it. */
export function keepKeyboardInReach({ x, y }: Point, width: number, stage: Size): Point {
  return {
    x: Math.min(Math.max(x, -width / 2), stage.width - width / 2),
    y: Math.min(Math.max(y, 0), stage.height - keyboardSize.height / 2),
  }
}
