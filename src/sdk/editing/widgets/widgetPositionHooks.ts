import { useEffect } from 'react'
import type { Point, Rect } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { CostIndicator, perfIndicator } from '../../kernel/monitor/perfIndicator'

/** From a point of the slide to the pixels of the stage. */
export function useWidgetLocationInStage(slidePoint: Point): Point {
  const point = useService(ISlideService).getPointInPage(slidePoint) ?? { x: 0, y: 0 }
  const offset = useService(IStageService).getOffset()
  return { x: point.x - offset.x, y: point.y - offset.y }
}

/** The user has waited for the widget since elements were selected or deleted. */
export function useWidgetCostReport({ elementIds, x, y, width, height }: Rect & { elementIds: string[] }) {
  const selection = elementIds.join()
  useEffect(() => {
    perfIndicator.timeEnd(CostIndicator.elementSelection)
    perfIndicator.timeEnd(CostIndicator.elementDelete)
    return () => perfIndicator.timeEnd(CostIndicator.elementDelete)
  }, [selection, x, y, width, height])
}
