import { createGeometry } from '../elements/geometry/drawing/createGeometry'
import type { GeometryElementModel } from '../elements/geometry/GeometryElementModel'
import { startMarking } from '../elements/geometry/marks/startMarking'
import { GeometryType } from '../elements/geometry/records/geometryRecords'
import { serviceAccessor } from '../kernel/di/serviceAccessor'

function withSelectedFigure(act: (figure: GeometryElementModel) => void) {
  const figure = serviceAccessor.selectionService
    .getSelectedElements()
    .find(({ ctrlElement }) => ctrlElement.getElementType() === 'GeometryElement')
  if (figure) act(figure as unknown as GeometryElementModel)
}

const entries: Record<string, () => void> = {
  画线段: () => createGeometry(GeometryType.Line),
  画多边形: () => createGeometry(GeometryType.Polygon),
  画圆: () => createGeometry(GeometryType.Ellipse),
  标注: () => withSelectedFigure(startMarking),
  填充: () =>
    withSelectedFigure(({ ctrlElement }) => {
      ctrlElement.setGeoFillColor('rgba(255,182,93,1)')
      ctrlElement.setFilling(true)
    }),
}

/** What a host's buttons do with figures. */
export function GeometryMenu() {
  return (
    <select aria-label="几何图形" value="" onChange={({ target }) => entries[target.value]()}>
      <option value="">几何图形</option>
      {Object.keys(entries).map((name) => (
        <option key={name}>{name}</option>
      ))}
    </select>
  )
}
