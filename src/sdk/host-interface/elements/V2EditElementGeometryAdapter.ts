import { createGeometry, stopGeometryDraw } from '../../elements/geometry/drawing/createGeometry'
import type { GeometryElementModel } from '../../elements/geometry/GeometryElementModel'
import { startMarking } from '../../elements/geometry/marks/startMarking'
import { GeometryType } from '../../elements/geometry/records/geometryRecords'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'

export const IEditElementGeometry: ServiceId<V2EditElementGeometryAdapter> = Symbol('IEditElementGeometry')

const drawnTypes = [GeometryType.Line, GeometryType.Polygon, GeometryType.Ellipse]

/** Draws figures, and fills and labels the selected ones. */
@injectable()
export class V2EditElementGeometryAdapter {
  startFilling(color: string) {
    for (const { ctrlElement } of selectedFigures()) {
      ctrlElement.setFilling(true)
      ctrlElement.setGeoFillColor(color)
    }
  }

  endFill() {
    for (const { ctrlElement } of selectedFigures()) ctrlElement.setFilling(false)
  }

  /** Lets the user draw a line, a polygon or an ellipse, by number. */
  createGeometry(index: number) {
    createGeometry(drawnTypes[index])
  }

  stopGeometryDraw() {
    stopGeometryDraw()
  }

  startMark() {
    const [figure] = selectedFigures()
    if (figure) startMarking(figure)
  }

  stopMark() {
    for (const { ctrlElement } of selectedFigures()) ctrlElement.setMarking(false)
  }

  setAngleHighlight(index: number) {
    if (this.isOnlySelectedGeometry()) selectedFigures()[0].ctrlElement.setAngleHighlight({ index })
  }

  isOnlySelectedGeometry(): boolean {
    return selectedFigures().length === 1 && serviceAccessor.selectionService.getSelectedElementIds().length === 1
  }
}

function selectedFigures(): GeometryElementModel[] {
  return serviceAccessor.selectionService
    .getSelectedElements()
    .filter((model): model is GeometryElementModel => model.data.get('_type') === 'GeometryElement')
}
