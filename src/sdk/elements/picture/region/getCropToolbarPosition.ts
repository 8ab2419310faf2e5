import type { Point, Rect } from '../../../kernel/base/PositionInfo'
import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import { getElementRectAfterRotate } from '../../../kernel/utils/rectangles'

/** Of the bars below a tool, in pixels of the page. */
export const toolbarSize = { width: 430, height: 46 }
const GAP = 10
const MARGIN = 20

/** Where on the slide a bar lies that belongs to the turned box: centred below it, but always in sight. */
export function getCropToolbarPosition(box: Rect, rotation: number): Point {
  const { slideService: slides, stageService: stage } = serviceAccessor
  const scale = slides.getScaleRatio() || 1
  const visible = { ...slides.getPointInSlide(stage.getOffset()), ...slides.getSizeInSlide(stage.getSize()) }
  const bar = slides.getSizeInSlide(toolbarSize)
  const bounds = getElementRectAfterRotate({ ...box, rotation })

  const right = visible.x + visible.width
  const bottom = visible.y + visible.height
  let x = bounds.x + bounds.width / 2 - bar.width / 2
  let y = bounds.y + bounds.height + GAP / scale
  if (x < visible.x) x = visible.x
  else if (x + bar.width > right) x = right - bar.width - MARGIN / scale
  if (y + bar.height >= bottom) y = bottom - bar.height - MARGIN / scale
  return { x, y }
}
