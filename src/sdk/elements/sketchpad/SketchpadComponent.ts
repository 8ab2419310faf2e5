import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { SketchpadModel } from './SketchpadModel'
import { SketchpadRenderer } from './SketchpadRenderer'

/** Thumbnails show no ink, so there is no pure renderer. */
export const SketchpadComponent: ComponentDescriptor = {
  type: 'Sketchpad',
  model: SketchpadModel,
  renderer: SketchpadRenderer,
}
