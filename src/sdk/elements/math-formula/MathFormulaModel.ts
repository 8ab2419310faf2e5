/*
 * Makes sure that a formula starts with a foreground: a null or missing one becomes a brush of the
 * default colour. The spread builds a new object, leaving the caller's initData as it was.
 */
import type { ModelInit } from '../../model/BaseModel'
import { colorBrushCreator } from '../../model/brushes'
import { ElementModel } from '../../model/ElementModel'
import { FormulaElementData } from '../formula/FormulaElementData'

export const defaultFormulaColor = 'rgba(0,0,0,1)'

export class MathFormulaModel extends ElementModel<FormulaElementData> {
  constructor({ initData, id }: ModelInit) {
    const foreground = initData.foreground ?? colorBrushCreator(defaultFormulaColor)
    super({ id, initData: { ...initData, foreground }, dataConstructor: FormulaElementData })
  }
}
