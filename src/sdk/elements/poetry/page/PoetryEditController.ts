import { recordStep } from '../../../editing/history/recordStep'
import type { TextChange } from '../../../text-layer/BusinessTextEditor'
import type { RichText } from '../../../text-layer/RichText'
import {
  ClassicalWorksState,
  isTranslation,
  poemEditorNames,
  type PoemEditorName,
  type PoemLine,
} from '../records/PoemRecord'
import { createPoetryRichText, emptyPoetryEditor } from '../records/poemText'
import type { PoetryAnnotationController } from './annotations/PoetryAnnotationController'
import { fitLine } from './fitLine'
import { isShi } from './isShi'
import { plainColorOf } from './poemColors'
import type { PoemTexts } from './PoemTexts'
import { shownEditors, type PoemTextPlace } from './poemTextPlace'
import { followTextChanges } from './textRanges'

const { OriginalText } = ClassicalWorksState

/** Changes the words of a page. */
export class PoetryEditController {
  constructor(
    private readonly texts: PoemTexts,
    private readonly annotations: PoetryAnnotationController,
  ) {}

  private get data() {
    return this.texts.data
  }

  private get shownEditors() {
    return shownEditors[this.data.getIn('classicalWorksState') ?? OriginalText]
  }

  /** Annotations would be in the way, so they are folded away. */
  startEdit() {
    for (const name of this.shownEditors) this.annotations.hideAll(name)
    const { current } = this.texts
    const isShown = current && this.shownEditors.includes(current.editorName) && this.texts.getLine(current)
    const { editorName, editorIndex } = isShown ? current : { editorName: this.shownEditors[0], editorIndex: 0 }
    this.texts.setCurrent({ editorName, editorIndex })
  }

  /** `changes` led from the stored text to the new one. */
  updateText(place: PoemTextPlace, richText: RichText, editorWidth: number, changes: TextChange[]) {
    this.texts.changeLine(place, (line) => ({
      ...line,
      editorWidth,
      richText,
      annotationData: followTextChanges(line.annotationData, changes),
      maskData: followTextChanges(line.maskData, changes),
    }))
  }

  /** An empty line behind this one, in all lists. */
  addEditorAndFocus({ editorName, editorIndex }: PoemTextPlace) {
    recordStep(() => {
      for (const name of poemEditorNames)
        this.changeList(name, (lines) => lines.toSpliced(editorIndex + 1, 0, this.createLine(name)))
      this.texts.setCurrent({ editorName, editorIndex: editorIndex + 1 }, true)
    })
  }

  private createLine(name: PoemEditorName): PoemLine {
    const richText = createPoetryRichText({
      text: isShi(this.data) ? '' : '    ',
      fontSize: isTranslation(name) ? 36 : 42,
      lineSpace: 2,
      foreground: plainColorOf(name, this.data.getIn('themeBrush')),
    })
    return fitLine({ ...emptyPoetryEditor, richText }, name, isShi(this.data))
  }

  /**
   * For a line that was emptied. It goes from all lists, except when only its translation is empty: in a view without the
   * original nobody would see that go. The last line stays, so that there is something to write in.
   */
  removeEditorAndFocus({ editorName, editorIndex }: PoemTextPlace) {
    const original = this.data.getIn('editors')?.[editorIndex]?.richText.text?.trim()
    const isNeeded = (isTranslation(editorName) && original) || this.data.getIn(editorName).length < 2
    const above = { editorName, editorIndex: Math.max(editorIndex - 1, 0) }
    if (isNeeded) return this.texts.setCurrent(above)
    recordStep(() => {
      for (const name of poemEditorNames) this.changeList(name, (lines) => lines.toSpliced(editorIndex, 1))
      this.texts.setCurrent(above, true)
    })
  }

  private changeList(name: PoemEditorName, change: (lines: PoemLine[]) => PoemLine[]) {
    this.data.set(name, change(this.data.getIn(name) ?? []))
  }
}
