/*
 * Ties together what the element type needs: its model, creation, pasting, the reading of saved
 * fields and two renderers. Both renderers come out of one module behind a dynamic import, so
 * registering the type doesn't load it at once. UnsupportedMathFormula is imported directly and so
 * is at hand without that module.
 */
import type { ComponentDescriptor } from '../../kernel/ids/ComponentDescriptor'
import { anyKind, text } from '../../save-info/FieldsParser'
import { elementParser } from '../elementParser'
import { lazyFormulaElement } from '../formula/view/lazyFormulaElement'
import { mathFormulaCreator } from './mathFormulaCreator'
import { MathFormulaDataOperator } from './MathFormulaDataOperator'
import { MathFormulaModel } from './MathFormulaModel'
import { UnsupportedMathFormula } from './UnsupportedMathFormula'

export const MathFormulaComponent: ComponentDescriptor = {
  type: 'MathFormula',
  model: MathFormulaModel,
  renderer: lazyFormulaElement(
    async () => (await import('./MathFormulaRenderer')).MathFormulaRenderer,
    UnsupportedMathFormula,
  ),
  pureRenderer: lazyFormulaElement(
    async () => (await import('./MathFormulaRenderer')).MathFormulaPureRenderer,
    UnsupportedMathFormula,
  ),
  creator: mathFormulaCreator,
  dataOperator: MathFormulaDataOperator,
  saveInfoParser: [elementParser('MathFormula', { mathML: text, foreground: anyKind })],
}
