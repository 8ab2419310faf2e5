import { GroupComponent } from '../core/group/GroupComponent'
import { SlideComponent } from '../core/slide/SlideComponent'
import { StageElementsExtensionComponent } from '../core/stage-elements/StageElementsExtensionComponent'
import { StageComponent } from '../core/stage/StageComponent'
import { orvuDepsContainer } from '../kernel/di/container'
import { IComponentService } from '../kernel/ids/IComponentService'
import { elementTypeRegistry } from './elementTypeRegistry'

/** Fills the component pool: what the page is made of, then every element type. */
export function registerCoreComponents() {
  const components = orvuDepsContainer.get(IComponentService)
  // Stage and slides are known by these names, not by their own `type`.
  components.setComponent('Stage', StageComponent)
  components.setComponent('Slide', SlideComponent)
  components.setComponent('Group', GroupComponent)
  components.setComponent('StageElementsExtension', StageElementsExtensionComponent)

  for (const descriptor of Object.values(elementTypeRegistry)) {
    try {
      components.setComponent(descriptor.type, descriptor)
    } catch (error) {
      throw new Error(`Exist component type: ${descriptor.type}, setComponent error: ${error}`, { cause: error })
    }
  }
}
