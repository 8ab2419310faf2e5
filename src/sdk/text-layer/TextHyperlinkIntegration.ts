import { HyperlinkIntegration, type HyperlinkScope } from '../model/HyperlinkIntegration'
import { textEditorManager } from './textEditorManager'

/** For elements with one text: while part of it is selected, links are those of the text. */
export class TextHyperlinkIntegration extends HyperlinkIntegration {
  getHyperlinkUrl(scope: HyperlinkScope): string | undefined {
    return scope === 'focusLayer' && this.hasSelectedText
      ? textEditorManager.getHyperlink(this.id)
      : super.getHyperlinkUrl(scope)
  }

  canAttachHyperlink(): boolean {
    return (this.hasSelectedText && textEditorManager.canAddHyperlink(this.id)) || !this.hasHyperlinkOnElementModel()
  }

  containAnyHyperlink(scope: HyperlinkScope = 'focusLayer'): boolean {
    const isInText =
      this.hasSelectedText &&
      (textEditorManager.canRemoveHyperlink(this.id) || textEditorManager.canEditHyperlink(this.id))
    if (this.hasSelectedText && scope === 'focusLayer') return isInText
    return isInText || this.hasHyperlinkOnElementModel()
  }

  updateHyperlink(url: string) {
    if (this.hasSelectedText) textEditorManager.changeHyperlink(this.id, url)
    else super.updateHyperlink(url)
  }

  deleteHyperlink() {
    this.updateHyperlink('')
  }

  private get id() {
    return this.elementModel.id
  }

  private get hasSelectedText() {
    return textEditorManager.isTextSelectionNotEmpty(this.id)
  }
}
