import type { ComponentDescriptor } from '../registry/ComponentDescriptor'
import { slideCreator } from './slideCreator'
import { SlideModel } from './SlideModel'

export const SlideComponent: ComponentDescriptor = {
  type: 'slide',
  model: SlideModel,
  creator: slideCreator,
}
