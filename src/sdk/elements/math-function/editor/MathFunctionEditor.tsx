import { PageDialog } from '../../../ui/tool-window/PageDialog'
import type { MathFunctionItem } from '../MathFunctionItem'

export interface MathFunctionEditorOptions {
  /** One empty function when there are none yet. */
  data?: readonly MathFunctionItem[]
  /** The editor closes when this is done. When it fails the editor stays open, with all that was typed. */
  onFinish(functions: MathFunctionItem[]): void | Promise<void>
  /** Called when the editor is gone, also after inserting. */
  onClose?(): void
}

const dialog = new PageDialog('orvu-math-function-editor')

/** The dialog in which the functions of a plot are written. */
export const MathFunctionEditor = {
  async open(options: MathFunctionEditorOptions) {
    // It brings the field for formulas and the plot along.
    const { MathFunctionEditModal } = await import('./MathFunctionEditModal')
    if (dialog.isOpen) return options.onClose?.()
    dialog.show(<MathFunctionEditModal {...options} close={dialog.close} />)
  },
  close: dialog.close,
}
