import { createGeometry } from '../../elements/geometry/drawing/createGeometry'
import type { GeometryElementModel } from '../../elements/geometry/GeometryElementModel'
import { startMarking } from '../../elements/geometry/marks/startMarking'
import { GeometryType } from '../../elements/geometry/records/geometryRecords'
import { mathFunctionStageTool } from '../../elements/math-function/mathFunctionStageTool'
import { teachingDrawingBoardCardStageTool } from '../../elements/teaching-drawing-board/teachingDrawingBoardCardStageTool'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { writeFormula } from '../FormulaEditor'
import type { Tools } from './Tools'

function withSelectedFigure(act: (figure: GeometryElementModel) => void) {
  const figure = serviceAccessor.selectionService
    .getSelectedElements()
    .find(({ ctrlElement }) => ctrlElement.getElementType() === 'GeometryElement')
  if (figure) act(figure as unknown as GeometryElementModel)
}

export const mathTools: Tools = {
  公式: () => writeFormula('math'),
  函数图像: () => mathFunctionStageTool.onClick!(),
  数学画板: () => teachingDrawingBoardCardStageTool.onClick!(),
  几何图形: {
    画线段: () => createGeometry(GeometryType.Line),
    画多边形: () => createGeometry(GeometryType.Polygon),
    画圆: () => createGeometry(GeometryType.Ellipse),
  },
  选中的几何图形: {
    标注: () => withSelectedFigure(startMarking),
    填充: () =>
      withSelectedFigure(({ ctrlElement }) => {
        ctrlElement.setGeoFillColor('rgba(255,182,93,1)')
        ctrlElement.setFilling(true)
      }),
  },
}
