/*
 * Picks the classes that a shape is made of and joins them into one model. The geometry type and
 * the line in the saved fields lead to a kind, a pair of data store and controller. The
 * constructor passes the store's class to the base class, then hands the resulting store to the
 * controller, so model and controller share one state. Straight lines also get a rotate origin,
 * which asks the controller for the end points whenever it needs them.
 */
import { EmptyRotateOriginIntegration } from '../../../editing/widgets/rotate-origin/EmptyRotateOriginIntegration'
import { LineRotateOriginIntegration } from '../../../editing/widgets/rotate-origin/LineRotateOriginIntegration'
import type { Point } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import type { ModelInit } from '../../../model/BaseModel'
import { ElementModel } from '../../../model/ElementModel'
import { TextHyperlinkIntegration } from '../../../text-layer/TextHyperlinkIntegration'
import { getShapeElementType, isStraightLine, type ShapeElementType } from '../records/shapeTypes'
import { PPTXLineController, PPTXShapeController } from './ImportedShapeController'
import { LineShapeController } from './LineShapeController'
import { ShapeController } from './ShapeController'
import { LineShapeData, PPTXLineData, PPTXShapeData, ShapeData } from './ShapeData'

interface ShapeKind {
  data: new (initData: SaveRecord, id: string) => ShapeData
  // Each controller works on the store beside it.
  // oxlint-disable-next-line typescript/no-explicit-any
  controller: new (options: { slideId: string; data: any }) => ShapeController
}

const lineKind: ShapeKind = { data: LineShapeData, controller: LineShapeController }

/**
 * The Record type demands an entry for each element type, so a new one does not compile until it
 * has its pair here.
 */
const kinds: Record<ShapeElementType, ShapeKind> = {
  FreeShape: { data: ShapeData, controller: ShapeController },
  Line: lineKind,
  LineArrowEnd: lineKind,
  PPTXShape: { data: PPTXShapeData, controller: PPTXShapeController as ShapeKind['controller'] },
  PPTXLine: { data: PPTXLineData, controller: PPTXLineController as ShapeKind['controller'] },
}

class ShapeRotateOrigin extends LineRotateOriginIntegration {
  getEndPoints(): [Point, Point] {
    const [x1, y1, x2, y2] = (this.elementModel as ShapeModel).ctrlElement.getLinePoints()
    return [
      { x: x1, y: y1 },
      { x: x2, y: y2 },
    ]
  }
}

/** Any shape. What it is to begin with decides over its fields and its controller for good. */
export class ShapeModel extends ElementModel<ShapeData, ShapeController> {
  constructor(init: ModelInit) {
    // These come from init, since this.data can't be touched before super has run.
    const { geometry, line, slideId } = init.initData
    const { data, controller: Controller } = kinds[getShapeElementType(geometry?.geometryType, line)]
    super({ ...init, dataConstructor: data })
    this.ctrlElement = new Controller({ slideId, data: this.data })
    // Goes by the geometry type alone, while the kind above also depends on the line.
    const isLine = isStraightLine(geometry?.geometryType)
    this.integrationMap = {
      hyperlink: new TextHyperlinkIntegration(this),
      rotateOriginPoint: isLine ? new ShapeRotateOrigin() : new EmptyRotateOriginIntegration(),
    }
  }
}
