import type { ColorBrush } from '../../model/brushes'
import { ElementData } from '../../model/ElementData'
import { EFieldType, fieldType, freshDefault } from '../../model/fieldType'
import type { FieldsOf } from '../../model/ModelData'
import type { FormulaLine } from './FormulaLine'

const { saveInfo, session } = EFieldType

class FormulaState {
  /** As the host last gave it: the lines of a math formula, or the one line of a chemical formula. */
  @fieldType(session) static latex: string[] | string | FormulaLine = freshDefault(() => [])
  @fieldType(saveInfo) static mathML: string
  /** Of all that has no colour of its own. */
  @fieldType(saveInfo) static foreground: ColorBrush | undefined
  @fieldType(session) static ctrlRatioLocked = true
}

class FormulaAttributes {
  @fieldType(session) static ctrlEdgeResize = false
  /** From an edit until the element has the size of the new formula. */
  @fieldType(session) static isFromEdit = false
}

/** Formulas are resized as a whole. Their origin size is the one in which they are set. */
export class FormulaElementData extends ElementData<
  FieldsOf<typeof FormulaState> & FieldsOf<typeof FormulaAttributes>
> {
  static StateField: object = FormulaState
  static AttributeField: object = FormulaAttributes
}
