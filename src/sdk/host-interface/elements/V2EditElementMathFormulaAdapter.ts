import { activityEvents } from '../../elements/activity/activityEvents'
import type { ActivityItemBaseController } from '../../elements/activity/item/ActivityItemBaseController'
import { mathmlToLatex } from '../../elements/formula/mathmlToLatex'
import { editMathFormula, type MathFormulaEdit } from '../../elements/math-formula/editMathFormula'
import type { LatexFormulaRequest } from '../../elements/math-formula/mathFormulaCreator'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import type { CtrlElement } from '../../model/CtrlElement'
import { addElement } from './addElement'

export const IEditElementMathFormula: ServiceId<V2EditElementMathFormulaAdapter> = Symbol('IEditElementMathFormula')

type FormulaHolder = CtrlElement & Partial<Pick<ActivityItemBaseController, 'editFormula'>>

@injectable()
export class V2EditElementMathFormulaAdapter {
  add(options: LatexFormulaRequest) {
    return addElement('MathFormula', options)
  }

  editFormula(edit: MathFormulaEdit) {
    return editMathFormula(edit)
  }

  /** The lines of a stored formula. */
  mml2latex(mathML: string, color?: string): string[] {
    return mathmlToLatex(mathML, color)
  }

  /** Edits the formula inside an item of an activity. */
  async editElementFormula({ id, data: lines, formulaColor }: MathFormulaEdit) {
    const { latexLinesToMathML } = await import('../../elements/formula/latexLinesToMathML')
    const mathML = latexLinesToMathML(lines)
    const ctrlElement: FormulaHolder = serviceAccessor.modelService.getModelSync(id)!.ctrlElement
    serviceAccessor.historyService.doWithRecordAction(() =>
      ctrlElement.editFormula?.(mathML, 'MathFormula', formulaColor),
    )
    activityEvents.activityFormulaChange.fire()
  }
}
