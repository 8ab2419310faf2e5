import { omit } from 'lodash-es'
import { ContextMenuMergeStrategy, type ContextMenuConfiguration } from '../../editing/context-menu/ContextMenu'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { CtrlElement, type ElementEditableProperty } from '../../model/CtrlElement'
import type { FormulaElementData } from '../formula/FormulaElementData'
import { exportFormulaPicture } from './exportFormulaPicture'

export class ChemicalFormulaController extends CtrlElement<FormulaElementData> {
  /** Without the lock of the proportions: formulas always keep them. */
  getEditableProperty(): ElementEditableProperty {
    return omit(super.getEditableProperty(), 'ctrlRatioLocked')
  }

  getContextMenuConfiguration(): ContextMenuConfiguration {
    const entry = {
      key: 'export_picture',
      label: 'picture:config_export_picture',
      groupOrder: 200,
      shouldShow: () => serviceAccessor.selectionService.getSelectedElementIds().length === 1,
      onClick: () => exportFormulaPicture(this.data.getId()),
    }
    return { mergeStrategy: ContextMenuMergeStrategy.merge, contextMenu: [entry] }
  }
}
