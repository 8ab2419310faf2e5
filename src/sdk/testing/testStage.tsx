import { createRoot } from 'react-dom/client'
import { vi } from 'vitest'
import { registerCoreComponents } from '../core/registry/registerCoreComponents'
import type { SlideModel } from '../core/slide/SlideModel'
import type { StageModel } from '../core/stage/StageModel'
import { Emitter } from '../kernel/base/Emitter'
import { containerHOC as ElementContainer } from '../kernel/container/containerHOC'
import { IComponentService } from '../kernel/ids/IComponentService'
import { IElementService } from '../kernel/ids/IElementService'
import { IGroupService } from '../kernel/ids/IGroupService'
import { IModelService } from '../kernel/ids/IModelService'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { sampleElements } from './sampleElements'
import { testKernel, type ServiceDouble } from './testKernel'

interface TestStageOptions {
  slides?: number
  editMode?: 'play' | 'edit'
  isLite?: boolean
  doubles?: readonly ServiceDouble[]
}

/**
 * A stage of 1000 x 600 pixels in the page, on which slides are 900 pixels wide at first. Close it when the test ends.
 */
export function testStage({ slides = 3, editMode = 'play', isLite = false, doubles = [] }: TestStageOptions = {}) {
  const never = new Emitter<never>().event
  const zoomChange = new Emitter<string>()
  const rendered = vi.fn()
  const zooms: number[] = []
  const slideService = {
    displayWidth: 900,
    getAspectRatio: () => 1280 / 720,
    getSlideZoom: () => slideService.displayWidth / 900,
    setSlideZoom(zoom: number) {
      zooms.push(zoom)
      slideService.displayWidth = 900 * zoom
      zoomChange.fire(zoom.toFixed(2))
    },
    onSlideZoomChange: zoomChange.event,
    setSlidePosition: vi.fn(),
    triggerSlideMount: vi.fn(),
    triggerSlideMouseDown: vi.fn(),
    handleSlideElementsRendered: rendered,
  }
  const kernel = testKernel({
    slides,
    config: { editMode, options: { isLite } },
    doubles: [
      ...doubles,
      [ISlideService, slideService],
      [
        IStageService,
        {
          needCenterSlideAfterResize: true,
          cursorManager: { init: vi.fn(), unRegister: vi.fn() },
          triggerStageMount: vi.fn(),
          addSlide: vi.fn(),
          getHiddenSlide: () => undefined,
          getStageElementIds: () => [],
          getStageRef: () => stage().ctrlStage.getStageRef(),
          indexOfSlide: (id: string) => kernel.slideIds.indexOf(id),
          getCurrSlideId: () => stage().ctrlStage.getCurrSlideId(),
          getCurrSlideIndex: () => stage().ctrlStage.getCurrSlideIndex(),
          onReset: never,
          onPreviewElementChange: never,
          onSlideSwitch: (listener: () => void) => stage().ctrlStage.onSlideSwitch(listener),
          onSlideRotate: (listener: () => void) => stage().ctrlStage.onSlideRotate(listener),
          onResize: (listener: () => void) => stage().ctrlStage.onResize(listener),
        },
      ],
      [
        IElementService,
        {
          getElementTypesByIds: (ids: string[]) =>
            ids.map((id) => kernel.get(IModelService).getModelSync(id)!.data.get('_type')),
          updateElementPosOnSlideResize: vi.fn(),
        },
      ],
      [IGroupService, {}],
      [ISelectionService, { getSelectedElementIds: () => [] }],
    ],
  })
  registerCoreComponents()
  sampleElements.forEach((descriptor) => kernel.get(IComponentService).setComponent(descriptor.type, descriptor))
  const stage = () => kernel.get(IModelService).getModelSync<StageModel>('stage', 'Stage')!
  stage().ctrlStage.resize({ width: 1000, height: 600 })

  const container = document.body.appendChild(document.createElement('div'))
  const root = createRoot(container)
  return {
    kernel,
    ctrlStage: stage().ctrlStage,
    slide: (id: string) => kernel.get(IModelService).getModelSync<SlideModel>(id, 'Slide')!,
    rendered,
    zooms,
    show: () => root.render(<ElementContainer id="stage" type="Stage" />),
    close() {
      root.unmount()
      container.remove()
    },
  }
}
