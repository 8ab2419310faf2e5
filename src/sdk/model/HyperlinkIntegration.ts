import type { ElementModel } from './ElementModel'

/** "focusLayer" asks for the link of what has the focus inside the element, such as selected text. */
export type HyperlinkScope = 'element' | 'focusLayer'

/** The link of a whole element. Types with text bring an object of their own with the same operations. */
export class HyperlinkIntegration {
  constructor(protected elementModel: ElementModel) {}

  hasHyperlinkOnElementModel(): boolean {
    return Boolean(this.elementModel.data.get('hyperlink'))
  }

  getHyperlinkUrl(_scope: HyperlinkScope): string | undefined {
    return this.elementModel.data.get('hyperlink')
  }

  canAttachHyperlink(): boolean {
    return !this.getHyperlinkUrl('element')
  }

  containAnyHyperlink(): boolean {
    return !this.canAttachHyperlink()
  }

  updateHyperlink(url: string) {
    this.elementModel.data.set('hyperlink', url)
  }

  deleteHyperlink() {
    this.elementModel.data.set('hyperlink', '')
  }
}
