import { isEqual } from 'lodash-es'
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import type { Size } from '../../../kernel/base/PositionInfo'
import { updateBatcher } from '../../../kernel/container/updateBatcher'
import { useService } from '../../../kernel/di/useService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { uuid } from '../../../kernel/utils/uuid'
import type { CtrlStage } from '../CtrlStage'
import type { StageModel } from '../StageModel'
import { layOutStage } from './layout'

/** The current slide in pixels, before it is turned. */
function slideOnScreen(slideService: ISlideService): Size {
  const width = slideService.displayWidth
  return { width, height: width / slideService.getAspectRatio() }
}

function measure(ctrlStage: CtrlStage, slideService: ISlideService) {
  return layOutStage(ctrlStage.getSize(), slideOnScreen(slideService), ctrlStage.getSlideRotation())
}

/** Scrolls to the middle of a slide that is larger than the stage. */
function centerSlide(ctrlStage: CtrlStage, slideService: ISlideService) {
  const slide = slideOnScreen(slideService)
  const stage = ctrlStage.getSize()
  ctrlStage.setSlideScrollOffset({
    x: slide.width > stage.width ? (slide.width - stage.width) / 2 : undefined,
    y: slide.height > stage.height ? (slide.height - stage.height) / 2 : undefined,
  })
}

/**
 * The room that the current slide takes on the stage. `refreshMarker` changes with it; slides that get it are drawn
 * again. Zooming, turning and resizing center the slide, going to another one doesn't scroll.
 */
export function useStageLayout({ ctrlStage }: StageModel) {
  const slideService = useService(ISlideService)
  const stageService = useService(IStageService)
  const [layout, setLayout] = useState(() => measure(ctrlStage, slideService))
  const [refreshMarker, setRefreshMarker] = useState('1')
  const latest = useRef(layout)
  const shouldCenter = useRef(true)

  // The content must have its new size before it can be scrolled to its middle.
  useLayoutEffect(() => {
    if (shouldCenter.current) centerSlide(ctrlStage, slideService)
    shouldCenter.current = false
  }, [layout, ctrlStage, slideService])

  useEffect(() => {
    const refresh = (isCentered = stageService.needCenterSlideAfterResize) => {
      const next = measure(ctrlStage, slideService)
      if (isEqual(next, latest.current)) {
        if (isCentered) centerSlide(ctrlStage, slideService)
        return
      }
      latest.current = next
      shouldCenter.current = isCentered
      setLayout(next)
      setRefreshMarker(uuid())
    }
    const refreshUncentered = () => refresh(false)
    refresh(false)
    const subscriptions = [
      // Together with the transition, which goes on showing the slide that leaves.
      stageService.onSlideSwitch(() => updateBatcher.push(refreshUncentered)),
      slideService.onSlideZoomChange(() => refresh()),
      stageService.onSlideRotate(() => refresh()),
      stageService.onResize(() => refresh()),
    ]
    return () => subscriptions.forEach((subscription) => subscription.dispose())
  }, [ctrlStage, slideService, stageService])

  return { wrap: layout.wrap, slide: layout.slide, refreshMarker }
}
