import { useEffect, useRef } from 'react'
import type { Size } from '../../../kernel/base/PositionInfo'
import { containerHOC as ElementContainer } from '../../../kernel/container/containerHOC'
import { useService } from '../../../kernel/di/useService'
import { IConfigService } from '../../../kernel/ids/IConfigService'
import { IStageEventService } from '../../../kernel/ids/IStageEventService'
import { IStageService } from '../../../kernel/ids/IStageService'
import { HyperlinkDialog } from '../../element-view/HyperlinkDialog'
import type { StageModel } from '../StageModel'
import { useRegisteredRef } from '../useRegisteredRef'
import { useSlots } from '../useSlots'
import { UtilSlotView } from '../UtilSlotView'
import { LiteStage } from './LiteStage'
import { SlideSlots } from './SlideSlots'
import { PageErrorBoundary, PartErrorBoundary } from './StageErrorBoundaries'
import './StageRenderer.css'
import { useElementPreview } from './useElementPreview'
import { useStageLayout } from './useStageLayout'

/** The stage with the current slide, and what services put around and over it. */
export function StageRenderer({ model }: { model?: StageModel }) {
  return model ? <Stage model={model} /> : <div>Loading...</div>
}

function Stage({ model }: { model: StageModel }) {
  const { ctrlStage, data } = model
  const configService = useService(IConfigService)
  const stageService = useService(IStageService)
  const { stage: stageLook, slide: slideLook } = configService.getUserInterface().kernel ?? {}

  const stageBox = useRef<HTMLDivElement>(null)
  const scrollBox = useRegisteredRef(data.get('stageRefId'))
  const slideBox = useRegisteredRef(data.get('slideContainerRefId'))
  const { wrap, slide, refreshMarker } = useStageLayout(model)
  const overflow = useElementPreview(stageBox)

  const stageEventService = useService(IStageEventService)
  useEffect(() => {
    stageService.triggerStageMount()
    // Elements are previewed on a black slide beside the others.
    void stageService.addSlide({ isHiddenSlide: true })
    stageEventService.initSlideContainer(slideBox.current)
    stageService.cursorManager.init(stageBox.current ?? undefined)
    const resetting = stageService.onReset(() => stageService.setHiddenSlideState(false))
    return () => {
      resetting.dispose()
      stageService.cursorManager.unRegister()
    }
  }, [stageService, stageEventService, slideBox])

  const slots = ctrlStage.getSlots()
  const slideSlots = useSlots(slots, 'slideHOC')
  const fixedSlots = useSlots(slots, 'unscrollSlot')
  const scrolledSlots = useSlots(slots, 'default')
  const isShown = !ctrlStage.getBackgroundMode()
  const { width, height } = ctrlStage.getSize()
  const slideId = ctrlStage.getCurrSlideId()
  const rotation = ctrlStage.getSlideRotation()

  if (configService.isLite()) return <LiteStage slides={data.getIn('slides')} slots={slideSlots} />
  return (
    <div
      ref={stageBox}
      id={stageLook?.stageContainerId ?? 'StageWrap'}
      className="orvu-stage orvu-sanitize-root"
      data-orvu-cursor="default"
      style={{ width, height, overflow, backgroundColor: stageLook?.backgroundColor ?? 'rgba(0, 0, 0, 0)' }}
    >
      <div
        ref={scrollBox}
        id="StageOverflowContainer"
        className={`orvu-overflow-container ${slideLook?.scrollbar === false ? 'orvu-scrollbar-hidden' : ''}`}
        style={{ width, height, overflow }}
      >
        <div className="orvu-scroll-wrap" style={wrap}>
          <div
            ref={slideBox}
            className="orvu-slide-wrap"
            style={{
              overflow: configService.isOverflowMode() ? 'visible' : 'hidden',
              transform: rotation === 0 ? undefined : `rotate(${rotation}deg)`,
            }}
          >
            {isShown && (
              <SlideSlots slots={slideSlots}>
                {slideId && (
                  <PageErrorBoundary key={slideId}>
                    <ElementContainer id={slideId} type="Slide" forceUpdateProp={refreshMarker} />
                  </PageErrorBoundary>
                )}
              </SlideSlots>
            )}
          </div>
        </div>
        {ctrlStage.getHiddenSlideState() && <HiddenSlide refreshMarker={refreshMarker} />}
        <PartErrorBoundary>
          {isShown && (
            <>
              {scrolledSlots.map((slot) => (
                <UtilSlotView key={slot.key} data={slot} />
              ))}
              {ctrlStage
                .getAllSlots()
                .map(
                  ({ slotId, slotType, slotName }) =>
                    slotId && slotType === 'default' && <ElementContainer key={slotId} id={slotId} type={slotName} />,
                )}
            </>
          )}
        </PartErrorBoundary>
        {isShown && (
          <div className="orvu-scroll-wrap orvu-cross-slide-layer" style={wrap}>
            <CrossSlideBox refId={data.get('crossSlideRefId')} size={slide} />
          </div>
        )}
      </div>
      <PartErrorBoundary>
        <AwaitedPage index={ctrlStage.getAwaitedIndex()} />
        {isShown && fixedSlots.map((slot) => <UtilSlotView key={slot.key} data={slot} />)}
        <HyperlinkDialog />
      </PartErrorBoundary>
    </div>
  )
}

/** Says why the page doesn't turn yet. Most slides are there before it shows. */
function AwaitedPage({ index }: { index?: number }) {
  return index === undefined ? null : (
    <div className="orvu-awaited-page" role="status">
      正在打开第 {index + 1} 页…
    </div>
  )
}

/**
 * As large as the slide below it. Panels and media that stay across slides are moved in here by hand, so it has no
 * children of React's.
 */
function CrossSlideBox({ refId, size }: { refId: string; size: Size }) {
  return <div ref={useRegisteredRef(refId)} id="crossSlideWrap" className="orvu-cross-slide-box" style={size} />
}

/** Covers the stage while an element is previewed. */
function HiddenSlide({ refreshMarker }: { refreshMarker: string }) {
  const hiddenSlide = useService(IStageService).getHiddenSlide()
  return (
    <div className="orvu-hidden-slide">
      {hiddenSlide?.id && (
        <ElementContainer key={hiddenSlide.id} id={hiddenSlide.id} type="Slide" forceUpdateProp={refreshMarker} />
      )}
    </div>
  )
}
