import { Emitter } from '../../kernel/base/Emitter'

/* Formulas are edited outside the SDK: these ask the host for its editors. */

export interface FormulaEditRequest {
  /** Of the element. */
  modelId: string
  mathML: string
  color?: string
  /** The form in which the result goes into the element, where that isn't up to the host. */
  resultType?: 'MathML'
}

class MathFormulaEditEvents {
  readonly formulaToEdit = new Emitter<FormulaEditRequest>()
  onFormulaToEdit = this.formulaToEdit.event
}
export const mathFormulaEditEvents = new MathFormulaEditEvents()

/** The value is the id of the element's model. */
class ChemicalFormulaEditEvents {
  readonly formulaToEdit = new Emitter<string>()
  onFormulaToEdit = this.formulaToEdit.event
}
export const chemicalFormulaEditEvents = new ChemicalFormulaEditEvents()

export interface ChemicalFormulaEditRequest {
  /** Empty for a new formula. */
  mathML: string
  onFinish(mathML: string): void
}

/** For chemical formulas that are part of another element. */
class ChemicalFormulaEditRequests {
  readonly edit = new Emitter<ChemicalFormulaEditRequest>()
  onEdit = this.edit.event
}
export const chemicalFormulaEditRequests = new ChemicalFormulaEditRequests()
