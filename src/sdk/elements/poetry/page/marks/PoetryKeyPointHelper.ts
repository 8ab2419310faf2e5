/*
 * Makes the selected words bold in the skin's key point colour, and takes that back. No list of
 * key points is kept: the bold weight itself is the mark, by which isKeyPointOverlap finds them.
 * Both changes go through textEditorManager to the editor of the current text, as a recorded step.
 */
import { recordStep } from '../../../../editing/history/recordStep'
import { textEditorManager } from '../../../../text-layer/textEditorManager'
import type { TextPropertyChange } from '../../../../text-layer/formatting/TextEditableProperty'
import { annotationTextColor } from '../../records/poemTextColors'
import { plainColorOf } from '../poemColors'
import type { PoemTexts } from '../PoemTexts'

/** What is important stands out in bold, and in a colour of the skin. */
export class PoetryKeyPointHelper {
  constructor(private readonly texts: PoemTexts) {}

  isKeyPointOverlap(): boolean {
    const { selection, editor } = this.texts
    if (!selection || !editor) return false
    const { startOffset, length } = selection
    // A single bold run within the selection is enough.
    return editor.GetRunIndexesByCondition(startOffset, length, (run) => run.FontWeight === 'Bold').length > 0
  }

  addKeyPoint() {
    this.format({ bold: true, foreground: this.texts.data.getIn('keyPointBrush')?.color })
  }

  removeKeyPoint() {
    const { current, isAnnotationCurrent, data } = this.texts
    if (!current) return
    // The plain colour depends on the list, as translations may take the skin's theme colour.
    // Explanations have a colour of their own.
    const plainColor = plainColorOf(current.editorName, data.getIn('themeBrush'))
    this.format({ bold: false, foreground: isAnnotationCurrent ? annotationTextColor : plainColor })
  }

  /** The editor has the text stored. */
  private format(properties: TextPropertyChange) {
    recordStep(() => textEditorManager.setEditingEditableProperty(this.texts.currentId, properties))
  }
}
