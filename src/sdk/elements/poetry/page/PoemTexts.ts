import type { BusinessTextEditor } from '../../../text-layer/BusinessTextEditor'
import { textEditorManager } from '../../../text-layer/textEditorManager'
import type { PoemLine, TextRange } from '../records/PoemRecord'
import type { PoemPageData } from './PoemPageModel'
import { poemTextId, type PoemTextPlace } from './poemTextPlace'

/** The texts of a page, and the one of them that the user is on. */
export class PoemTexts {
  constructor(readonly data: PoemPageData) {}

  get current(): PoemTextPlace | undefined {
    return this.data.getIn('currEditor')
  }

  /** Where the caret goes is no step of the history. */
  setCurrent(place?: PoemTextPlace) {
    this.data.set('currEditor', place, { UNSAFE_STATE_REVERSIBLE: false })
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

  changeLine(place: PoemTextPlace, change: (line: PoemLine) => PoemLine) {
    const line = this.getLine(place)
    if (line) this.data.setIn([place.editorName, place.editorIndex], change(line))
  }
}
