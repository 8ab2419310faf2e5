import type { ModelInit } from '../../model/BaseModel'
import { ElementModel } from '../../model/ElementModel'
import { FormulaElementData } from '../formula/FormulaElementData'
import { ChemicalFormulaController } from './ChemicalFormulaController'

export class ChemicalFormulaModel extends ElementModel<FormulaElementData, ChemicalFormulaController> {
  constructor({ initData, id }: ModelInit) {
    super({ id, initData, dataConstructor: FormulaElementData })
    this.ctrlElement = new ChemicalFormulaController({ slideId: initData.slideId, data: this.data })
  }
}
