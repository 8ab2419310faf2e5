import type { IComponentService } from '../../kernel/ids/IComponentService'
import { ElementModel } from '../../model/ElementModel'

/** What is drawn from a model may also be a stage, a slide or an extension. Unknown types count as elements. */
export function isElementType(components: IComponentService, type = ''): boolean {
  const descriptor = components.getComponentSync(type)
  return !descriptor || descriptor.model.prototype instanceof ElementModel
}
