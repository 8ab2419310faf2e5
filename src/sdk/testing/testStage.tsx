import { createRoot } from 'react-dom/client'
import { vi } from 'vitest'
import type { SlideModel } from '../core/slide/SlideModel'
import { containerHOC as ElementContainer } from '../kernel/container/containerHOC'
import type { ComponentDescriptor } from '../kernel/ids/ComponentDescriptor'
import { IComponentService } from '../kernel/ids/IComponentService'
import { IModelService } from '../kernel/ids/IModelService'
import { ISelectionService } from '../kernel/ids/ISelectionService'
import { ISlideService } from '../kernel/ids/ISlideService'
import { IStageService } from '../kernel/ids/IStageService'
import { ITransformService } from '../kernel/ids/ITransformService'
import { registerCoreComponents } from '../startup/registerCoreComponents'
import { sampleElements } from './sampleElements'
import { testKernel, type ServiceDouble } from './testKernel'

interface TestStageOptions {
  slides?: number
  editMode?: 'play' | 'edit'
  isLite?: boolean
  doubles?: readonly ServiceDouble[]
  /** Real element types in place of the sample ones. */
  components?: readonly ComponentDescriptor[]
}

/**
 * A stage of 1000 x 600 pixels in the page, on which slides are 900 pixels wide at first. Close it when the test ends.
 */
export function testStage({
  slides = 3,
  editMode = 'play',
  isLite = false,
  doubles,
  components = [],
}: TestStageOptions = {}) {
  const kernel = testKernel({ slides, config: { editMode, options: { isLite } }, doubles })
  registerCoreComponents()
  for (const descriptor of [...sampleElements, ...components])
    kernel.get(IComponentService).setComponent(descriptor.type, descriptor)
  const stageService = kernel.get(IStageService)
  const slideService = kernel.get(ISlideService)
  stageService.resizeImmediately({ width: 1000, height: 600 })
  slideService.setSlideZoom(1)
  const rendered = vi.fn()
  slideService.onSlideElementsRendered(rendered)
  const zooms: number[] = []
  slideService.onSlideZoomChange((zoom) => zooms.push(Number(zoom)))

  const container = document.body.appendChild(document.createElement('div'))
  const root = createRoot(container)
  return {
    kernel,
    ctrlStage: stageService.ctrlStage,
    slide: (id: string) => kernel.get(IModelService).getModelSync<SlideModel>(id, 'Slide')!,
    rendered,
    zooms,
    show: () => root.render(<ElementContainer id="stage" type="Stage" />),
    /** Lets the pointer select and drag elements. */
    takePointer() {
      kernel.get(ISelectionService).init(container)
      kernel.get(ITransformService).init({ container })
    },
    close() {
      kernel.get(ITransformService).destroy()
      kernel.get(ISelectionService).dispose()
      root.unmount()
      container.remove()
    },
  }
}
