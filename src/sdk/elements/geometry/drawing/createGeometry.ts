import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { GeometryType } from '../records/geometryRecords'
import { CreateGeometryComponent, createGeometryToolCreator } from './CreateGeometryComponent'

/** Lets the pointer draw a figure on the current slide. */
export function createGeometry(geometryType: GeometryType) {
  const { selectionService, slideService } = serviceAccessor
  // The handles of what is selected would lie over the drawing.
  selectionService.setSelectedElementIds([])
  slideService.addElements([createGeometryToolCreator({ geometryType })], undefined, false)
}

/** Gives up the figure that is being drawn on the current slide, if there is one. */
export function stopGeometryDraw() {
  const { modelService, slideService } = serviceAccessor
  const isTool = (id: string) => modelService.getModelSync(id)?.data.getIn('_type') === CreateGeometryComponent.type
  slideService.deleteElements(slideService.getElementIds().filter(isTool))
}
