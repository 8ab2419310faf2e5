import type { EraserStyle } from '../../kernel/ids/ISketchpadService'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { BrushStyle, InkChunk, InkStyles } from './ink/inkRecords'
import { SketchpadController } from './SketchpadController'

const { session } = EFieldType

// Ink lives as long as the page: none of this is written into the courseware.
class SketchpadState {
  @fieldType(session) static lineStyles: InkStyles = { lines: {}, styles: {} }
  /** Takes the place of the pen. */
  @fieldType(session) static brushStyles: BrushStyle | undefined
  /** Takes the place of the eraser that all slides share. */
  @fieldType(session) static eraserStyle: EraserStyle | undefined
  @fieldType(session) static toolType: string | undefined
}

class SketchpadAttributes {
  @fieldType(session) static allLines: InkChunk[] = []
}

export class SketchpadData extends ElementData<FieldsOf<typeof SketchpadState> & FieldsOf<typeof SketchpadAttributes>> {
  static StateField: object = SketchpadState
  static AttributeField: object = SketchpadAttributes
}

/** The ink layer of one slide. */
export class SketchpadModel extends ElementModel<SketchpadData, SketchpadController> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: SketchpadData })
    this.ctrlElement = new SketchpadController({ slideId: init.initData.slideId, data: this.data })
  }
}
