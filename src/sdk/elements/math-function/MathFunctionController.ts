import { omit } from 'lodash-es'
import { recordStep } from '../../editing/history/recordStep'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { CtrlElement, type ElementEditableProperty } from '../../model/CtrlElement'
import type { StoredPlotView } from './chart/plotView'
import type { MathFunctionData } from './MathFunctionModel'
import type { MathFunctionItem } from './MathFunctionItem'
import { formulasToFunctionCollection } from './records/formulasToFunctionCollection'

const notUndoable = { UNSAFE_STATE_REVERSIBLE: false }

export class MathFunctionController extends CtrlElement<MathFunctionData> {
  /** Rejects when a formula can't be stored; the plot then stays as it is. */
  async setMathFunction(functions: readonly MathFunctionItem[]) {
    const { functionCollection, mathExpression } = await formulasToFunctionCollection(functions)
    recordStep(() => {
      this.data.set('mathExpressionCollection', mathExpression)
      // The view is no part of the step, so undoing it leaves the view alone.
      this.data.setIn(['funcViewerSaveInfo', 'functionCollection'], functionCollection)
    })
  }

  /** Looking at another part of the plane is no step of the history. */
  updateFuncViewer(view: StoredPlotView) {
    this.data.set('funcViewerSaveInfo', { ...this.data.getIn('funcViewerSaveInfo'), ...view }, notUndoable)
    const { historyService, stageService } = serviceAccessor
    // What shows on every slide has none of its own, and counts for the one that is shown.
    historyService.markSlideChanged(this.getSlideId() || stageService.getCurrSlideId())
  }

  /** Follows the width of the formulas. */
  setHeight(height: number) {
    if (Math.abs(height - this.data.get('height')) < 0.5) return
    this.data.set('height', height, notUndoable)
  }

  getEditableProperty(): ElementEditableProperty {
    return omit(super.getEditableProperty(), 'ctrlRatioLocked')
  }
}
