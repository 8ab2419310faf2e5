import type { DocumentManager } from './DocumentManager'
import type { RenderManager } from '../layout/RenderManager'
import { IsMaxIndent, IsMinIndent, IsWidthEnoughToIndent } from './indentLimits'

/** Indents the selected paragraphs by a level, or none of them when one has no room left. */
export class IndentOperator {
  private readonly documentManager: DocumentManager
  private readonly renderManager: RenderManager

  constructor(documentManager: DocumentManager, renderManager: RenderManager) {
    this.documentManager = documentManager
    this.renderManager = renderManager
  }

  IncreaseIndentation() {
    const { documentManager } = this
    if (IsMaxIndent(documentManager) || !IsWidthEnoughToIndent(documentManager, this.renderManager)) return
    documentManager.IncreaseIndentation()
  }

  DecreaseIndentation() {
    if (!IsMinIndent(this.documentManager)) this.documentManager.DecreaseIndentation()
  }
}
