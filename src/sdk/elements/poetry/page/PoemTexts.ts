import type { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import { twinOf, type PoemAnnotation, type PoemLine, type TextRange } from '../records/PoemRecord'
import { getEditorMaxWidth } from '../records/poemSizes'
import { hideAnnotations } from './annotations/annotationRooms'
import { carryChange } from './carryChange'
import { fitLine } from './fitLine'
import { isShi } from './isShi'
import type { PoemPageData } from './PoemPageModel'
import { poemTextId, type PoemTextPlace } from './poemTextPlace'

/** The texts of a page, and the one of them that the user is on. */
export class PoemTexts {
  constructor(readonly data: PoemPageData) {}

  get current(): PoemTextPlace | undefined {
    return this.data.getIn('currEditor')
  }

  /** Where the caret goes is no step of the history, but may be part of one. */
  setCurrent(place?: PoemTextPlace, isPartOfStep = false) {
    this.data.set('currEditor', place, { UNSAFE_STATE_REVERSIBLE: isPartOfStep })
  }

  get currentId(): string {
    return this.current ? poemTextId(this.data.getId(), this.current) : ''
  }

  get editor(): BusinessTextEditor | undefined {
    return textEditorManager.getTextEditor(this.currentId)
  }

  get isAnnotationCurrent(): boolean {
    return this.current?.annotationIndex !== undefined
  }

  get currentAnnotation(): PoemAnnotation | undefined {
    return this.currentLine?.annotationData[this.current?.annotationIndex ?? -1]
  }

  /** The selected characters of the current text, if there are any. */
  get selection(): TextRange | undefined {
    if (!textEditorManager.isTextSelectionNotEmpty(this.currentId)) return undefined
    const { StartOffset, Length } = this.editor!.Selection.ToSegment()
    return { startOffset: StartOffset, length: Length }
  }

  get currentLine(): PoemLine | undefined {
    return this.current && this.getLine(this.current)
  }

  getLine({ editorName, editorIndex }: PoemTextPlace): PoemLine | undefined {
    return this.data.getIn(editorName)?.[editorIndex]
  }

  /**
   * Changes the words or the marks of a line, for both views that show it. While words are written, the other view gets
   * the whole line.
   */
  changeLine(place: PoemTextPlace, change: (line: PoemLine) => PoemLine) {
    const before = this.getLine(place)
    this.changeView(place, change)
    const after = this.getLine(place)
    if (!before || !after) return
    const editorName = twinOf[place.editorName]
    this.changeView({ ...place, editorName }, (copy) =>
      this.data.getIn('isEditing')
        ? fitLine(hideAnnotations(after), editorName, isShi(this.data))
        : carryChange(before, after, copy, getEditorMaxWidth(editorName)),
    )
  }

  /** Changes only what one view shows of a line, such as its open annotations. */
  changeView({ editorName, editorIndex }: PoemTextPlace, change: (line: PoemLine) => PoemLine) {
    const line = this.getLine({ editorName, editorIndex })
    if (line) this.data.setIn([editorName, editorIndex], change(line))
  }
}
