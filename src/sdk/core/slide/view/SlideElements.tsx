import { containerHOC as ElementContainer } from '../../../kernel/container/containerHOC'
import { useService } from '../../../kernel/di/useService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { CostIndicator, perfIndicator } from '../../../kernel/monitor/perfIndicator'
import { ElementWrapper } from '../../element-view/ElementWrapper'
import { useSlots } from '../../stage/useSlots'
import type { SlideModel } from '../SlideModel'
import { ElementSlots, ElementSlotsContext } from './ElementSlots'
import { useLoadReport } from './useLoadReport'
import { useLoadTracker } from './useLoadTracker'
import { useProgressiveElements } from './useProgressiveElements'

/** The slide's own elements, then those that show on every slide. */
export function useElementIds({ data }: SlideModel): string[] {
  const stageElementIds = useService(IStageService).getStageElementIds()
  return [...new Set([...(data.getIn('elements') ?? []), ...stageElementIds])]
}

export function SlideElements({ model }: { model: SlideModel }) {
  const slideService = useService(ISlideService)
  const ids = useElementIds(model)
  const drawnIds = useProgressiveElements(ids)
  const slots = useSlots(model.ctrlSlide.getSlots(), 'elementHOC')
  const hiddenIds = new Set(model.data.getIn('hiddenElements'))
  const reportLoaded = useLoadReport(ids)
  const onLoaded = useLoadTracker(ids, (loadedIds) => {
    perfIndicator.timeEnd(CostIndicator.componentLoad, { totalNumOfElement: loadedIds.length })
    reportLoaded?.(model.id)
    slideService.handleSlideElementsRendered([...loadedIds])
  })

  return (
    <ElementSlotsContext.Provider value={slots}>
      {drawnIds.map((id) => (
        <ElementContainer
          key={id}
          id={id}
          isHidden={hiddenIds.has(id)}
          innerHOC={ElementWrapper}
          elementSlotHOC={slots.length > 0 ? ElementSlots : undefined}
          onLoaded={onLoaded}
        />
      ))}
    </ElementSlotsContext.Provider>
  )
}
