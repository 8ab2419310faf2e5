import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { GeometryType } from '../records/geometryRecords'
import { createGeometryToolCreator } from './CreateGeometryComponent'

/** Lets the pointer draw a figure on the current slide. */
export function createGeometry(geometryType: GeometryType) {
  const { selectionService, slideService } = serviceAccessor
  // The handles of what is selected would lie over the drawing.
  selectionService.setSelectedElementIds([])
  slideService.addElements([createGeometryToolCreator({ geometryType })], undefined, false)
}
