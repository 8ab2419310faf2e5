import type { EraserStyle } from '../../kernel/ids/ISketchpadService'
import type { ModelInit } from '../../model/BaseModel'
import { ElementData } from '../../model/ElementData'
import { ElementModel } from '../../model/ElementModel'
import { EFieldType, fieldType } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { Point } from '../../model/PositionInfo'

/** A piece of a line. All pieces of a line stand together, in the order in which they were drawn. */
export interface InkChunk {
  lId: string
  /** In slide units from the slide's top left corner. */
  points: Point[]
  isEnd: boolean
}

export interface InkStyle {
  color?: string
  strokeWidth?: number
  opacity?: number
  globalCompositeOperation?: 'source-over' | 'destination-out'
  /** Only of lines that erase. */
  eraserSize?: EraserStyle
}

/** Lines that look alike share a style. */
export interface InkStyles {
  /** From the line's id to the key of its style. */
  lines: Record<string, string>
  styles: Record<string, InkStyle>
}

const { session } = EFieldType

// Ink lives as long as the page: none of this is written into the courseware.
class SketchpadState {
  @fieldType(session) static lineStyles: InkStyles = { lines: {}, styles: {} }
  @fieldType(session) static eraserStyle: EraserStyle | undefined
  @fieldType(session) static toolType: string | undefined
}

class SketchpadAttributes {
  @fieldType(session) static allLines: InkChunk[] = []
}

class SketchpadData extends ElementData<FieldsOf<typeof SketchpadState> & FieldsOf<typeof SketchpadAttributes>> {
  static StateField: object = SketchpadState
  static AttributeField: object = SketchpadAttributes
}

/** The ink layer of one slide. */
export class SketchpadModel extends ElementModel<SketchpadData> {
  constructor(init: ModelInit) {
    super({ ...init, dataConstructor: SketchpadData })
  }

  /** Adds a finished line, as part of the undo step that is being recorded. */
  addLine(line: InkChunk[], style: InkStyle) {
    const key = JSON.stringify(style)
    const { lines, styles } = this.data.getIn('lineStyles')
    this.data.merge(
      {
        allLines: [...this.data.get('allLines'), ...line],
        lineStyles: { lines: { ...lines, [line[0].lId]: key }, styles: { ...styles, [key]: style } },
      },
      { UNSAFE_ATTR_REVERSIBLE: true },
    )
  }

  clearAll({ isRecorded = true } = {}) {
    this.data.merge(
      { allLines: [], lineStyles: { lines: {}, styles: {} } },
      { UNSAFE_ATTR_REVERSIBLE: isRecorded, UNSAFE_STATE_REVERSIBLE: isRecorded },
    )
  }
}
