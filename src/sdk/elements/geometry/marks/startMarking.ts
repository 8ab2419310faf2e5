import { orvuDepsContainer } from '../../../kernel/di/container'
import { ISelectionService } from '../../../kernel/ids/ISelectionService'
import type { GeometryElementModel } from '../GeometryElementModel'

/** Lets the labels of the element be written, beginning with the first. */
export function startMarking({ id, data, ctrlElement }: GeometryElementModel) {
  orvuDepsContainer.get(ISelectionService).setSelectedElementIds([id])
  ctrlElement.setMarking(true)
  data.set('ctrlBorder', false)
  ctrlElement.setEditingMarkPosition(ctrlElement.getGeoMarks()[0].markPosition)
}
