import { useEffect, useLayoutEffect, type RefObject } from 'react'
import { getDomOffset } from '../../../kernel/base/getDomOffset'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { IElementService } from '../../../kernel/ids/IElementService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IStageService } from '../../../kernel/ids/IStageService'
import type { SlideModel } from '../SlideModel'

/** The black slide in which single elements are previewed. The stage service sets its scale itself. */
function usePreviewSlide({ id }: SlideModel) {
  return useService(IStageService).getHiddenSlide()?.id === id
}

/** Draws the slide as wide as the slide service has it. */
export function useDisplayScale(model: SlideModel) {
  const slideService = useService(ISlideService)
  const elementService = useService(IElementService)
  const isPreview = usePreviewSlide(model)
  // The fit to the window sets the same scale from another width.
  const isLite = useService(IConfigService).isLite()

  useLayoutEffect(() => {
    if (isPreview || isLite) return
    const displayWidth = slideService.getDisplayWidth(model.id)
    if (displayWidth / model.data.get('width') === model.data.get('scaleRatio')) return
    model.ctrlSlide.setDisplayWidth(displayWidth)
    elementService.updateElementPosOnSlideResize(undefined, model.id)
  })
}

/** In lite mode the slide fills the window. */
export function useWindowFit(model: SlideModel) {
  const slideService = useService(ISlideService)
  const isLite = useService(IConfigService).isLite()

  useLayoutEffect(() => {
    if (!isLite) return
    const fit = () => {
      const widthAtFullHeight = window.innerHeight * slideService.getAspectRatio(model.id)
      model.ctrlSlide.setDisplayWidth(Math.min(widthAtFullHeight, window.innerWidth))
    }
    fit()
    window.addEventListener('resize', fit)
    return () => window.removeEventListener('resize', fit)
  }, [isLite, model, slideService])
}

/** Tells the slide service where in the page the slide's box lies. */
export function usePositionReport(model: SlideModel, box: RefObject<HTMLElement>) {
  const slideService = useService(ISlideService)
  const stageService = useService(IStageService)
  const isPreview = usePreviewSlide(model)

  // The stage has the slide drawn again once it has laid it out anew, and then it may stand elsewhere at the same size.
  useEffect(() => {
    if (!isPreview && box.current) slideService.setSlidePosition(getDomOffset(box.current), model.id)
  })
  useEffect(() => {
    const node = box.current
    if (isPreview || !node) return
    const report = () => slideService.setSlidePosition(getDomOffset(node), model.id)
    const resizing = stageService.onResize(report)
    // Its first call comes as soon as the box is laid out.
    const sizeWatch = new ResizeObserver(report)
    sizeWatch.observe(node)
    return () => {
      resizing.dispose()
      sizeWatch.disconnect()
    }
  }, [isPreview, box, model, slideService, stageService])
}

/** Passes presses on, and keeps a played slide where it is: focused content would scroll it inside its box. */
export function useBoxEvents(box: RefObject<HTMLElement>, isPlaying: boolean) {
  const slideService = useService(ISlideService)

  useEffect(() => {
    const node = box.current
    if (!node) return
    const onMouseDown = (event: MouseEvent) => slideService.triggerSlideMouseDown(event)
    const onScroll = () => {
      if (isPlaying) node.scrollTo(0, 0)
    }
    node.addEventListener('mousedown', onMouseDown)
    node.addEventListener('scroll', onScroll)
    return () => {
      node.removeEventListener('mousedown', onMouseDown)
      node.removeEventListener('scroll', onScroll)
    }
  }, [box, isPlaying, slideService])
}
