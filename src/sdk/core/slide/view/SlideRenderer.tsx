import { useEffect } from 'react'
import { containerHOC as ElementContainer } from '../../../kernel/container/containerHOC'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { ISlideService } from '../../../kernel/ids/ISlideService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { CostIndicator, perfIndicator } from '../../../kernel/monitor/perfIndicator'
import { ElementWrapper } from '../../element-view/ElementWrapper'
import { useRegisteredRef } from '../../stage/useRegisteredRef'
import { useSlots } from '../../stage/useSlots'
import { UtilSlotView } from '../../stage/UtilSlotView'
import type { SlideModel } from '../SlideModel'
import { SlideBackground } from './SlideBackground'
import { ScaledLayer, SlideBox } from './SlideBox'
import { SlideElements } from './SlideElements'
import { UnreadNotice } from './UnreadNotice'
import { useBoxEvents, useDisplayScale, usePositionReport, useWindowFit } from './useSlideLayout'
import { useZoomGestures } from './useZoomGestures'

/** A slide on the stage. */
export function SlideRenderer({ model }: { model?: SlideModel }) {
  return model ? <Slide model={model} /> : <h1>Loading...</h1>
}

function Slide({ model }: { model: SlideModel }) {
  const configService = useService(IConfigService)
  const stageService = useService(IStageService)
  const slideService = useService(ISlideService)
  const isEditing = configService.getEditMode() === 'edit'
  const isLite = configService.isLite()

  useEffect(() => {
    const currentSlide = {
      currSlideId: stageService.getCurrSlideId(),
      currSlideIndex: stageService.getCurrSlideIndex(),
    }
    perfIndicator.timeEnd(CostIndicator.slideSwitch, currentSlide, () => {
      perfIndicator.timeStart(CostIndicator.componentLoad)
    })
  }, [stageService])
  useDisplayScale(model)
  useEffect(() => slideService.triggerSlideMount(), [slideService])
  const box = useRegisteredRef(model.data.get('slideRefId'))
  useZoomGestures(isEditing)
  useWindowFit(model)
  usePositionReport(model, box)
  useBoxEvents(box, !isEditing)

  const scale = model.ctrlSlide.getScaleRatio()
  return (
    <SlideBox
      ref={box}
      model={model}
      scale={scale}
      overflow={configService.isOverflowMode() ? 'unset' : 'hidden'}
      backgroundColor={isEditing ? '#fff' : undefined}
      slideId={isLite ? model.id : undefined}
    >
      <SlideBackground background={model.data.getIn('background')} />
      <ScaledLayer
        model={model}
        scale={scale}
        id={`slideContainer${isLite ? stageService.indexOfSlide(model.id) : ''}`}
      >
        <UnreadNotice model={model} />
        <SlideExtensions ids={model.data.getIn('extensions')} />
        <SlideElements model={model} />
      </ScaledLayer>
      <SlideSlots model={model} scale={scale} />
    </SlideBox>
  )
}

function SlideExtensions({ ids }: { ids: readonly string[] }) {
  return (
    <>
      {ids.map((id) => (
        <ElementContainer key={id} id={id} innerHOC={ElementWrapper} />
      ))}
    </>
  )
}

/** What services have put over the elements. */
function SlideSlots({ model, scale }: { model: SlideModel; scale: number }) {
  const slots = model.ctrlSlide.getSlots()
  const scaledSlots = useSlots(slots, 'scaleHOC')
  return (
    <>
      {scaledSlots.length > 0 && (
        <ScaledLayer model={model} scale={scale} id="ScaleSlot" className="orvu-slide-slots">
          {scaledSlots.map(({ key, component: Slot, props }) => (
            <Slot key={key} {...props} />
          ))}
        </ScaledLayer>
      )}
      {useSlots(slots, 'default').map((slot) => (
        <UtilSlotView key={slot.key} data={slot} />
      ))}
      {model.ctrlSlide
        .getAllSlots()
        .map(
          ({ slotId, slotType, slotName }) =>
            slotId && slotType === 'default' && <ElementContainer key={slotId} id={slotId} type={slotName} />,
        )}
    </>
  )
}
