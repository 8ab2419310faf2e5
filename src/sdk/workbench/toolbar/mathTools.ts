import { createGeometry } from '../../elements/geometry/drawing/createGeometry'
import { GeometryType } from '../../elements/geometry/records/geometryRecords'
import { mathFunctionStageTool } from '../../elements/math-function/mathFunctionStageTool'
import { teachingDrawingBoardCardStageTool } from '../../elements/teaching-drawing-board/teachingDrawingBoardCardStageTool'
import { writeFormula } from '../FormulaEditor'
import type { Tools } from './Tools'

export const mathTools: Tools = {
  公式: () => writeFormula('math'),
  函数图像: () => mathFunctionStageTool.onClick!(),
  数学画板: () => teachingDrawingBoardCardStageTool.onClick!(),
  几何图形: {
    画线段: () => createGeometry(GeometryType.Line),
    画多边形: () => createGeometry(GeometryType.Polygon),
    画圆: () => createGeometry(GeometryType.Ellipse),
  },
}
