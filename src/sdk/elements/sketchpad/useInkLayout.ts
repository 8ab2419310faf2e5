import { useEffect, useReducer, useState } from 'react'
import type { SlideModel } from '../../core/slide/SlideModel'
import { useService } from '../../kernel/di/useService'
import { IConfigService } from '../../kernel/ids/IConfigService'
import { IModelService } from '../../kernel/ids/IModelService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import type { InkLayout } from './ink/InkCanvas'

/** Where one may write beside the slide, the ink layer is that much larger than the stage. */
const OVERFLOW = 1.3
/** Far zoomed in, more dots would cost more than they show. */
const MAX_CANVAS_DOTS = 4096

/** The ink layer of the current slide follows the slide and the stage. */
export function useInkLayout(): InkLayout {
  const slideService = useService(ISlideService)
  const stageService = useService(IStageService)
  const modelService = useService(IModelService)
  const isOverflowing = useService(IConfigService).isOverflowMode()
  const [slideId] = useState(() => stageService.getCurrSlideId())
  const [, redraw] = useReducer((count: number) => count + 1, 0)

  useEffect(() => {
    const slide = modelService.getModelSync<SlideModel>(slideId)
    const subscriptions = [slide?.data.onStateChange(redraw), stageService.onResize(redraw)]
    return () => subscriptions.forEach((subscription) => subscription?.dispose())
  }, [slideId, modelService, stageService])

  const slide = slideService.getSize(slideId)
  const stage = slideService.getSizeInSlide(stageService.getSize(), slideId)
  const width = isOverflowing ? Math.max(stage.width * OVERFLOW, slide.width) : slide.width
  const height = isOverflowing ? Math.max(stage.height * OVERFLOW, slide.height) : slide.height
  const dots = (slideService.getScaleRatio(slideId) || 1) * (window.devicePixelRatio || 1)
  return {
    x: (slide.width - width) / 2,
    y: (slide.height - height) / 2,
    width,
    height,
    ratio: Math.min(dots, MAX_CANVAS_DOTS / Math.max(width, height)),
  }
}
