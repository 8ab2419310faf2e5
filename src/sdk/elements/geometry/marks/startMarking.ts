import { serviceAccessor } from '../../../kernel/di/serviceAccessor'
import type { GeometryElementModel } from '../GeometryElementModel'

/** Lets the labels of the element be written, beginning with the first. */
export function startMarking({ id, data, ctrlElement }: GeometryElementModel) {
  serviceAccessor.selectionService.setSelectedElementIds([id])
  ctrlElement.setMarking(true)
  data.set('ctrlBorder', false)
  ctrlElement.setEditingMarkPosition(ctrlElement.getGeoMarks()[0].markPosition)
}
