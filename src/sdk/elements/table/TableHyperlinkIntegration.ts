import { HyperlinkIntegration, type HyperlinkScope } from '../../model/HyperlinkIntegration'
import { textEditorManager } from '../../text-layer/textEditorManager'
import { getCell } from './grid/cells'
import type { TableModel } from './TableModel'

/** Links belong to the text of the one chosen cell, never to the table. */
export class TableHyperlinkIntegration extends HyperlinkIntegration {
  constructor(private readonly table: TableModel) {
    super(table)
  }

  hasHyperlinkOnElementModel(): boolean {
    return false
  }

  getHyperlinkUrl(scope: HyperlinkScope): string {
    const { cellId } = this
    return (scope === 'focusLayer' && cellId && textEditorManager.getHyperlink(cellId)) || ''
  }

  canAttachHyperlink(): boolean {
    const id = this.idOfSelectedText
    return id !== undefined && textEditorManager.canAddHyperlink(id)
  }

  containAnyHyperlink(): boolean {
    const id = this.idOfSelectedText
    return id !== undefined && (textEditorManager.canRemoveHyperlink(id) || textEditorManager.canEditHyperlink(id))
  }

  updateHyperlink(url: string) {
    const { cellId } = this
    if (cellId) textEditorManager.changeHyperlink(cellId, url)
  }

  deleteHyperlink() {
    this.updateHyperlink('')
  }

  private get cellId(): string | undefined {
    const [key, ...others] = this.table.ctrlElement.getActiveCells()
    return key && others.length === 0 ? getCell(this.table.data.getIn('rows'), key).cellId : undefined
  }

  private get idOfSelectedText(): string | undefined {
    const { cellId } = this
    return cellId && textEditorManager.isTextSelectionNotEmpty(cellId) ? cellId : undefined
  }
}
