import { isEqual } from 'lodash-es'
import { scalePath } from '../../core/element-view/maskPaths'
import { UpdateDataSegment } from '../../text-layer/masks/UpdateDataSegment'
import { textEditorMask, type TextSegment } from '../../text-layer/masks/textEditorMask'
import type { BusinessTextEditor, TextChange } from '../../text-layer/BusinessTextEditor'
import { textEditorManager } from '../../text-layer/textEditorManager'
import type { TextData } from './TextModel'
import { textMaskOf, textPadding } from './textRecords'

/** What of a text is hidden until the teacher wipes it free: stretches of characters, or all of it. */
export class TextMaskController {
  /** The masks while an input method composes. The model gets them with the composed text. */
  private composed?: TextSegment[]

  constructor(private data: TextData) {}

  private get id() {
    return this.data.getId()
  }

  private get hasMask() {
    return Boolean(this.data.get('hasMask'))
  }

  getSegments(): TextSegment[] {
    const segments = this.data.getIn('textMask')?.textMaskSegments ?? []
    return segments.map(({ startOffset, length }) => ({ startOffset, length }))
  }

  canAddTextMask(): boolean {
    if (!textEditorManager.getTextEditor(this.id)) return !this.hasMask
    return textEditorManager.canAddTextMask(this.id, this.getSegments(), this.hasMask)
  }

  /** Hides the selected characters, or the whole text while none are selected. */
  addTextMask() {
    const selected = textEditorManager.addTextMask(this.id)
    if (selected?.length) this.updateTextMaskInfo([...this.getSegments(), selected])
    else this.data.set('hasMask', true)
  }

  /** Shows what the selection touches, or everything while nothing is selected. */
  removeTextMask() {
    const segments = this.getSegments()
    const touched = textEditorManager.getMaskBySelection(this.id, segments) ?? segments
    this.updateTextMaskInfo(segments.filter((segment) => !touched.includes(segment)))
  }

  editTextMask() {
    if (this.canAddTextMask()) this.addTextMask()
    else this.removeTextMask()
  }

  updateTextMaskInfo(segments: TextSegment[]) {
    this.data.merge({
      textMask: textMaskOf(segments),
      hasMask: segments.length > 0,
      originMaskClipPath: textEditorManager.getTextMaskPath(this.id, segments),
    })
  }

  /** Keeps the masks on their characters. */
  followEdit(change: TextChange) {
    const segments = this.segmentsAfter(change)
    this.composed = undefined
    if (isEqual(segments, this.getSegments())) this.updateOutlines()
    else this.updateTextMaskInfo(segments)
  }

  followComposition(change: TextChange) {
    this.composed = this.segmentsAfter(change)
    this.updateOutlines({ segments: this.composed })
  }

  private segmentsAfter(change: TextChange): TextSegment[] {
    const segments = this.composed ?? this.getSegments()
    if (!change || !('InsertedLength' in change)) return segments
    const removed = { startOffset: change.Offset, length: change.RemovedLength }
    return UpdateDataSegment.updateSegment(segments, removed, change.InsertedLength).filter(({ length }) => length > 0)
  }

  /** For a text that was laid out again, and is drawn `scale` times as large. */
  updateOutlines({
    segments = this.getSegments(),
    editor = textEditorManager.getTextEditor(this.id),
    scale = 1,
  }: { segments?: TextSegment[]; editor?: BusinessTextEditor; scale?: number } = {}) {
    if (segments.length === 0) return
    const paths = textEditorMask.getTextMaskPath(editor, segments, textPadding)
    const outlines = scale === 1 ? paths : paths?.map((path) => scalePath(path, { x: scale, y: scale }))
    if (isEqual(outlines, this.data.getIn('originMaskClipPath'))) return
    // Undo lays the text out again, and with it the outlines.
    this.data.set('originMaskClipPath', outlines, { UNSAFE_STATE_REVERSIBLE: false })
  }
}
