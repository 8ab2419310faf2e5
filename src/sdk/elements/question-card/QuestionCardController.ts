import { omit } from 'lodash-es'
import { recordStep } from '../../editing/history/recordStep'
import { CtrlElement, type ElementEditableProperty } from '../../model/CtrlElement'
import { answerSectionHeight, questionBlockHeight, questionCardLayout } from './questionCardLayout'
import type { QuestionCardData } from './QuestionCardModel'

const notUndoable = { UNSAFE_STATE_REVERSIBLE: false }

export class QuestionCardController extends CtrlElement<QuestionCardData> {
  /** At the size that the card is laid out for. */
  private questionHeight = 0
  private answerHeight = 0

  /** Measures the pictures. The card is hidden until then. */
  async init() {
    const { questionSource, optionSource, answerSource, analysisSource } = this.data.getSome([
      'questionSource',
      'optionSource',
      'answerSource',
      'analysisSource',
    ])
    const heights = await Promise.all([
      questionBlockHeight(questionSource, optionSource),
      answerSectionHeight(answerSource, analysisSource),
    ])
    ;[this.questionHeight, this.answerHeight] = heights
    const height = this.heightFor(this.data.get('isCollapsed'))
    this.data.merge({ height, isReadyExpand: true }, notUndoable)
  }

  getScale(): number {
    return this.data.get('width') / questionCardLayout.width
  }

  private heightFor(isCollapsed: boolean): number {
    return (this.questionHeight + (isCollapsed ? 0 : this.answerHeight)) * this.getScale()
  }

  /** Shows or hides the answer. */
  toggleExpand() {
    const isCollapsed = !this.data.get('isCollapsed')
    recordStep(() => void this.data.merge({ isCollapsed, height: this.heightFor(isCollapsed) }))
  }

  /** Follows a card whose content turned out higher than its pictures tell. That alone is nothing to save. */
  updateHeight(drawnHeight: number) {
    // While the card isn't shown it has none.
    if (drawnHeight === 0) return
    const height = drawnHeight * this.getScale()
    // Browsers round lengths.
    if (Math.abs(height - this.data.get('height')) < 1) return
    this.data.merge({ height }, notUndoable)
  }

  getEditableProperty(): ElementEditableProperty {
    return omit(super.getEditableProperty(), 'ctrlRatioLocked')
  }
}
