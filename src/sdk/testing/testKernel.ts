import type { ComponentDescriptor } from '../kernel/ids/ComponentDescriptor'
import { Default } from '../core/registry/DefaultElement'
import { GroupModel } from '../core/group/GroupModel'
import { slideCreator } from '../core/slide/slideCreator'
import { SlideModel } from '../core/slide/SlideModel'
import { StageModel } from '../core/stage/StageModel'
import { bindKernelServices } from '../startup/bindKernelServices'
import type { SdkConfig } from '../kernel/config/SdkConfig'
import { orvuDepsContainer, resetContainer, type ServiceId } from '../kernel/di/container'
import { IComponentService } from '../kernel/ids/IComponentService'
import { IInitDataService } from '../kernel/ids/IInitDataService'
import { IModelService } from '../kernel/ids/IModelService'
import type { ElementModel } from '../model/ElementModel'
import type { SaveRecord } from '../kernel/base/SaveRecord'

/** An object in the place of a service. */
export type ServiceDouble = readonly [id: ServiceId<unknown>, double: object]

export interface TestKernelOptions {
  /** How many empty slides the stage has, the first one being shown. */
  slides?: number
  doubles?: readonly ServiceDouble[]
  config?: Partial<SdkConfig>
  /** Element types beside the plain one that stands in for all others. */
  components?: readonly ComponentDescriptor[]
}

const coreComponents: ComponentDescriptor[] = [
  { type: 'Stage', model: StageModel },
  { type: 'Slide', model: SlideModel, creator: slideCreator },
  { type: 'Group', model: GroupModel },
  Default,
]

/**
 * The SDK's services on a container of their own, with a stage and its slides. The slides' model ids are "slide-1",
 * "slide-2" and so on, their stored ids "stored-1", "stored-2".
 */
export function testKernel({ slides = 1, doubles = [], config, components = [] }: TestKernelOptions = {}) {
  resetContainer()
  const container = globalThis.document?.createElement('div')
  bindKernelServices({ container, dataProvider: { type: 'fetch' }, editMode: 'edit', ...config })
  for (const [id, double] of doubles) {
    if (orvuDepsContainer.isBound(id)) orvuDepsContainer.unbind(id)
    orvuDepsContainer.bind<unknown>(id).toConstantValue(double)
  }

  const componentService = orvuDepsContainer.get(IComponentService)
  for (const descriptor of [...coreComponents, ...components])
    componentService.setComponent(descriptor.type, descriptor)

  const models = orvuDepsContainer.get(IModelService)
  const slideIds = Array.from({ length: slides }, (_, index) => `slide-${index + 1}`)
  orvuDepsContainer.get(IInitDataService).set('stage', { _type: 'Stage', currSlideIndex: 0, slides: slideIds })
  slideIds.forEach((slideId, index) =>
    models.createModelByData(slideId, { _type: 'Slide', id: `stored-${index + 1}`, elements: [] }),
  )

  let elements = 0
  return {
    slideIds,
    get: <Service>(id: ServiceId<Service>): Service => orvuDepsContainer.get(id),
    /** Puts an element on top of a slide. Its model id is "element-1", "element-2" and so on. */
    addElement(fields: SaveRecord = {}, slideId = slideIds[0]): ElementModel {
      const name = ++elements
      const id = `element-${name}`
      const place = { x: 0, y: 0, width: 100, height: 100 }
      models.createModelByData(id, { _type: 'Shape', id: `stored-element-${name}`, slideId, ...place, ...fields })
      models.getModelSync<SlideModel>(slideId, 'Slide')!.ctrlSlide.addElements([id])
      return models.getModelSync(id)!
    },
  }
}
