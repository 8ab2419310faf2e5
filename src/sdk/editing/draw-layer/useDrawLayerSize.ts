import { useEffect, useReducer } from 'react'
import type { Size } from '../../kernel/base/PositionInfo'
import { useService } from '../../kernel/di/useService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'

/** Covers the stage and all of the slide, which may be larger. Draws again whenever either moves. */
export function useDrawLayerSize(): Size {
  const slideService = useService(ISlideService)
  const stageService = useService(IStageService)
  const [, redraw] = useReducer((count: number) => count + 1, 0)
  useEffect(() => {
    const subscriptions = [
      stageService.onResize(redraw),
      slideService.onSlideZoomChange(redraw),
      slideService.onSlidePositionChange(redraw),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [slideService, stageService])

  const { displayWidth } = slideService
  const stage = stageService.getSize()
  return {
    width: Math.max(displayWidth, stage.width),
    height: Math.max(displayWidth / slideService.getAspectRatio(), stage.height),
  }
}
