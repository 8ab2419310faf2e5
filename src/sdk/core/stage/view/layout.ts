import type { Size } from '../../../kernel/base/PositionInfo'
import { getElementRectAfterRotate } from '../../../kernel/utils/rectangles'

export interface StageLayout {
  isWider: boolean
  isTaller: boolean
  /** Size of the scrolled content: the turned slide, but never less than the stage. */
  wrap: Size
  slide: Size
}

/** How a slide lies on the stage. All lengths in pixels, the rotation in degrees. */
export function layOutStage(stage: Size, slide: Size, rotation: number): StageLayout {
  const bounds = getElementRectAfterRotate({ x: 0, y: 0, ...slide, rotation })
  return {
    isWider: stage.width > bounds.width,
    isTaller: stage.height > bounds.height,
    wrap: { width: Math.max(bounds.width, stage.width), height: Math.max(bounds.height, stage.height) },
    slide,
  }
}
