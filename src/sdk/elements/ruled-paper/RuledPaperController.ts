/*
 * Joins the properties of a ruled paper with those of its text, and keeps the sheet's size in
 * proportion to what is written. The scale is not stored but derived from the height and the
 * number of lines, so whoever changes one of these must set the other along with it, as write
 * does.
 */
import { omit, pick } from 'lodash-es'
import type { ElementEditableProperty } from '../../model/CtrlElement'
import type { ColorBrush } from '../../model/brushes'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import type { TextPropertyChange } from '../../text-layer/formatting/TextEditableProperty'
import type { RichText } from '../../text-layer/RichText'
import { TextElementController } from '../../text-layer/TextElementController'
import { ruledPaperConstants } from './ruledPaperConstants'
import { completeRuledPaper } from './ruledPaperCreator'
import type { RuledPaperData } from './RuledPaperModel'

/** A paper as panels read and change it. Of the text's look only the colour can be chosen. */
export type RuledPaperEditableProperty = Omit<ElementEditableProperty, 'ctrlRatioLocked'> &
  Pick<TextPropertyChange, 'foreground' | 'isPreviewMode'> & {
    lineColor?: ColorBrush
    background?: ColorBrush
    opacity?: number
  }

const ownProperties = ['lineColor', 'background', 'opacity'] as const

export class RuledPaperController extends TextElementController<RuledPaperData> {
  /**
   * The text colour comes from the editing properties and the paper's own fields from the data;
   * the ratio lock is left out.
   */
  getEditableProperty(): RuledPaperEditableProperty {
    return {
      ...omit(super.getEditableProperty(), 'ctrlRatioLocked'),
      ...pick(this.getEditingEditableProperty(), 'foreground'),
      ...this.data.getSome(ownProperties),
    }
  }

  setEditableProperty(properties: RuledPaperEditableProperty) {
    const marker = super.setEditableProperty(properties)
    this.data.merge(pick(properties, ownProperties))
    this.setEditingEditableProperty(pick(properties, 'foreground', 'isPreviewMode'))
    return marker
  }

  updateInitData(record: SaveRecord) {
    // Fills in missing text and colours, as the model's constructor does for a first record.
    super.updateInitData(completeRuledPaper(record))
  }

  /** How much larger than its own size the paper is shown. */
  getScale(): number {
    // A height of 304.51 with one line is 304.51 / 152.25, a scale of 2.
    return this.data.get('height') / paperHeight(this.data.getIn('richText'))
  }

  /** Stores what was written. The paper grows with it and keeps its scale. */
  write(richText: RichText) {
    const { width, sidePadding } = ruledPaperConstants
    // Taken before the new text is stored. Going from one line to two at scale 2, a later reading
    // would give 304.51 / 292.51, about 1.04, and the paper would not grow.
    const scale = this.getScale()
    // Needs a mounted editor; the width is that of its text without the padding.
    const textWidth = this.getTextEditor()!.Width
    this.data.set('richText', richText)
    this.data.merge({
      width: Math.max(textWidth + 2 * sidePadding, width) * scale,
      height: paperHeight(richText) * scale,
    })
  }
}

function paperHeight({ textLines }: RichText): number {
  const { linePitch, bottomPadding } = ruledPaperConstants
  // A text without lines counts as one line, so the height never falls below that of a new paper.
  return Math.max(textLines.length, 1) * linePitch + bottomPadding
}
