import type { ChemicalFormulaRequest } from '../../elements/chemical-formula/chemicalFormulaCreator'
import { editChemicalFormula, type ChemicalFormulaEdit } from '../../elements/chemical-formula/editChemicalFormula'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { addElement } from './addElement'

export const IEditElementChemicalFormula: ServiceId<V2EditElementChemicalFormulaAdapter> =
  Symbol('IEditElementChemicalFormula')

@injectable()
export class V2EditElementChemicalFormulaAdapter {
  addChemicalFormula(options: ChemicalFormulaRequest) {
    return addElement('ChemicalFormula', options)
  }

  editChemicalFormula(edit: ChemicalFormulaEdit) {
    return editChemicalFormula(edit)
  }
}
