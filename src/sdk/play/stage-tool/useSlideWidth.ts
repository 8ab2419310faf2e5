import { useCallback, useSyncExternalStore } from 'react'
import { useService } from '../../kernel/di/useService'
import { ISlideService } from '../../kernel/ids/ISlideService'
import { IStageService } from '../../kernel/ids/IStageService'
import { getElementRectAfterRotate } from '../../kernel/utils/rectangles'

/** Of the current slide as it lies on the screen, in pixels of the page. */
export function useSlideWidth(): number {
  const stageService = useService(IStageService)
  const slideService = useService(ISlideService)
  const subscribe = useCallback(
    (onChange: () => void) => {
      const subscriptions = [
        stageService.onResize(onChange),
        stageService.onSlideSwitch(onChange),
        stageService.onSlideRotate(onChange),
        slideService.onSlideZoomChange(onChange),
      ]
      return () => subscriptions.forEach((subscription) => subscription.dispose())
    },
    [stageService, slideService],
  )
  return useSyncExternalStore(subscribe, () => {
    const width = slideService.displayWidth
    const height = width / slideService.getAspectRatio()
    return getElementRectAfterRotate({ x: 0, y: 0, width, height, rotation: stageService.getSlideRotation() }).width
  })
}
