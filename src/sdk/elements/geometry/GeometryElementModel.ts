/*
 * Declares the data of a geometry element, with its figures, angles, marks and paints marked for
 * saving and its editing state for the session. The model creates that data first and then a
 * controller on the same data, through which it asks for the main figure. Whether that figure is a
 * line or a circle decides how the element's rotation origin is handled and whether the toolbar
 * offers the central angle.
 */
import { EmptyRotateOriginIntegration } from '../../editing/widgets/rotate-origin/EmptyRotateOriginIntegration'
import { LineRotateOriginIntegration } from '../../editing/widgets/rotate-origin/LineRotateOriginIntegration'
import type { Point } from '../../kernel/base/PositionInfo'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { CtrlButton } from '../../play/widgets/toolbar/ctrlButtons'
import { centralAngleButton } from './central-angle/centralAngleButton'
import { isCircle, isLine } from './figures/figures'
import { GeometryElementController } from './GeometryElementController'
import type { Angle, Geometry, Mark, Paint } from './records/geometryRecords'

const { saveInfo, session } = EFieldType

class GeometryElementState {
  @fieldType(saveInfo) static geometries: Geometry[]
  @fieldType(saveInfo) static angles: Angle[]
  @fieldType(saveInfo) static marks: Mark[]
  @fieldType(saveInfo) static paints: Paint[]
  /** The highlighted one of all the element's angles, or -1. */
  @fieldType(session) static angleHighlightIndex = -1
  /** The labels can be written. */
  @fieldType(session) static isMarkingMode = false
  /** The point whose label is being written. */
  @fieldType(session) static editingMarkPosition: Point | null = null
  @fieldType(session) static ctrlRatioLocked = true
}

class GeometryElementAttributes {
  @fieldType(session) static ctrlForeground = true
  /** The dialog for the central angle is open. */
  @fieldType(session) static ctrlGeoEditAngle = false
  @fieldType(session) static ctrlEdgeResize = false
  @fieldType(session) static ctrlRotate = true
}

export class GeometryElementData extends ElementData<
  FieldsOf<typeof GeometryElementState> & FieldsOf<typeof GeometryElementAttributes>
> {
  /**
   * The field classes are handed over as values too, because the type parameters above are gone at
   * run time and the decorated static fields are not.
   */
  static StateField: object = GeometryElementState
  static AttributeField: object = GeometryElementAttributes
}

class FigureRotateOrigin extends LineRotateOriginIntegration {
  getEndPoints(): [Point, Point] {
    // Read anew on each call, so the ends are right after the line has been reshaped.
    const [start, end] = (this.elementModel as GeometryElementModel).ctrlElement.mainFigure.points
    return [start, end]
  }
}

export class GeometryElementModel extends ElementModel<GeometryElementData, GeometryElementController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: GeometryElementData })
    // Needs the data that `super` has set up, and has to exist before the next statement asks it
    // for the main figure.
    this.ctrlElement = new GeometryElementController({ slideId: init.initData.slideId, data: this.data })
    // Chosen once, when the model is made. The initial data must hold at least one figure, as
    // `mainFigure` takes the first.
    this.integrationMap.rotateOriginPoint = isLine(this.ctrlElement.mainFigure)
      ? new FigureRotateOrigin()
      : new EmptyRotateOriginIntegration()
  }

  /** For the toolbar of the selection. */
  getCustomBtns(selected: readonly ElementModel[]): CtrlButton[] {
    return selected.length === 1 && isCircle(this.ctrlElement.mainFigure) ? [centralAngleButton(this)] : []
  }
}
