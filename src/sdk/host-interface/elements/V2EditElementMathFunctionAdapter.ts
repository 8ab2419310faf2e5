import { injectable, type ServiceId } from '../../kernel/di/container'
import { addElement } from './addElement'

export const IEditElementMathFunction: ServiceId<V2EditElementMathFunctionAdapter> = Symbol('IEditElementMathFunction')

@injectable()
export class V2EditElementMathFunctionAdapter {
  /** Has the user write the functions first. */
  add() {
    return addElement('MathFunction')
  }
}
