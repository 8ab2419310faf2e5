import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { slideCreator } from './slideCreator'
import { SlideModel } from './SlideModel'
import { SlidePureRenderer } from './view/SlidePureRenderer'
import { SlideRenderer } from './view/SlideRenderer'

export const SlideComponent: ComponentDescriptor = {
  type: 'slide',
  model: SlideModel,
  renderer: SlideRenderer,
  pureRenderer: SlidePureRenderer,
  creator: slideCreator,
}
