/*
 * Declares what a function plot stores and ties its data to the controller that changes it. The
 * expressions and the viewer record are saved fields; the controller replaces the expressions and
 * the function collection inside the viewer record together, so neither should be written alone.
 */
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import { MathFunctionController } from './MathFunctionController'
import type { FuncViewerSaveInfo, MathExpression } from './records/funcViewerRecords'

const { saveInfo, session } = EFieldType

class MathFunctionState {
  @fieldType(saveInfo) static mathExpressionCollection: MathExpression[]
  @fieldType(saveInfo) static funcViewerSaveInfo: FuncViewerSaveInfo
  @fieldType(session) static ctrlRatioLocked = true
}

class MathFunctionAttributes {
  static canGroup = false
  @fieldType(session) static ctrlEdgeResize = false
  @fieldType(session) static ctrlCanAddElementMask = false
}

export class MathFunctionData extends ElementData<FieldsOf<typeof MathFunctionState>> {
  static StateField: object = MathFunctionState
  static AttributeField: object = MathFunctionAttributes
}

export class MathFunctionModel extends ElementModel<MathFunctionData, MathFunctionController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: MathFunctionData })
    // Must follow super, before which `this.data` can't be reached. Model and controller share
    // this one data object, so a change made through the controller is seen by the model.
    this.ctrlElement = new MathFunctionController({ slideId: init.initData.slideId, data: this.data })
  }
}
