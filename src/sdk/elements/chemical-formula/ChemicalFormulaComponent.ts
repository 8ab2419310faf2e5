import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { anyKind, text } from '../../save-info/FieldsParser'
import { elementParser } from '../elementParser'
import { lazyFormulaElement } from '../formula/view/lazyFormulaElement'
import { chemicalFormulaCreator } from './chemicalFormulaCreator'
import { ChemicalFormulaModel } from './ChemicalFormulaModel'
import { UnsupportedChemicalFormula } from './UnsupportedChemicalFormula'

export const ChemicalFormulaComponent: ComponentDescriptor = {
  type: 'ChemicalFormula',
  model: ChemicalFormulaModel,
  renderer: lazyFormulaElement(
    async () => (await import('./ChemicalFormulaRenderer')).ChemicalFormulaRenderer,
    UnsupportedChemicalFormula,
  ),
  pureRenderer: lazyFormulaElement(
    async () => (await import('./ChemicalFormulaRenderer')).ChemicalFormulaPureRenderer,
    UnsupportedChemicalFormula,
  ),
  creator: chemicalFormulaCreator,
  saveInfoParser: [elementParser('ChemicalFormula', { mathML: text, foreground: anyKind })],
}
