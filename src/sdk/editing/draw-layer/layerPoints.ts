import type { Point } from '../../kernel/base/PositionInfo'
import { orvuDepsContainer } from '../../kernel/di/container'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'

/** From slide units to pixels from the corner of the stage, where drawing layers lie. */
export function slideToLayerPoint(point: Point): Point {
  const { x, y } = orvuDepsContainer.get(ISlideService).getPointInPage(point)
  const offset = orvuDepsContainer.get(IStageService).getOffset()
  return { x: x - offset.x, y: y - offset.y }
}
