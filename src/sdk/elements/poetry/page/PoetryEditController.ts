import { recordStep } from '../../../editing/history/recordStep'
import type { TextChange } from '../../../text-layer/BusinessTextEditor'
import type { RichText } from '../../../text-layer/RichText'
import { setAnnotationEditorWidth } from '../records/annotationLists'
import { measurePoetryLineWidth } from '../records/measurePoetryLineWidth'
import {
  ClassicalWorksState,
  isTranslation,
  originalEditorNames,
  translationEditorNames,
  type PoemEditorName,
  type PoemLine,
} from '../records/PoemRecord'
import { getEditorMaxWidth } from '../records/poemSizes'
import { clearLayoutLines, createPoetryRichText, emptyPoetryEditor } from '../records/poemText'
import type { PoetryAnnotationController } from './annotations/PoetryAnnotationController'
import { isShi } from './isShi'
import { plainColorOf } from './poemColors'
import type { PoemTexts } from './PoemTexts'
import { shownEditors, type PoemTextPlace } from './poemTextPlace'
import { followTextChanges } from './textRanges'

const { OriginalText } = ClassicalWorksState

const editorNames = [...originalEditorNames, ...translationEditorNames]

/** Changes the words of a page. Each line stands in two lists, which agree whenever editing has ended. */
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
    const isShown = current && this.shownEditors.includes(current.editorName)
    const { editorName, editorIndex } = isShown ? current : { editorName: this.shownEditors[0], editorIndex: 0 }
    this.texts.setCurrent({ editorName, editorIndex })
  }

  finishEdit() {
    for (const name of this.shownEditors) this.copyToTwin(name)
  }

  private copyToTwin(name: PoemEditorName) {
    const pair = isTranslation(name) ? translationEditorNames : originalEditorNames
    const twin = pair.find((other) => other !== name)!
    const width = this.isVerse(twin) ? undefined : getEditorMaxWidth(twin)
    const lines = this.data.getIn(name) ?? []
    this.data.set(
      twin,
      lines.map((line) => withWidth(line, width ?? (measurePoetryLineWidth(line.richText.text ?? '') || 200))),
    )
  }

  /** Verses of the original are as wide as their words. */
  private isVerse(name: PoemEditorName): boolean {
    return name === 'editors' && isShi(this.data)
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
      for (const name of editorNames)
        this.changeList(name, (lines) => lines.toSpliced(editorIndex + 1, 0, this.createLine(name)))
    })
    this.texts.setCurrent({ editorName, editorIndex: editorIndex + 1 })
  }

  private createLine(name: PoemEditorName): PoemLine {
    const richText = createPoetryRichText({
      text: isShi(this.data) ? '' : '    ',
      fontSize: isTranslation(name) ? 36 : 42,
      lineSpace: 2,
      foreground: plainColorOf(name, this.data.getIn('themeBrush')),
    })
    return { ...emptyPoetryEditor, richText, editorWidth: this.isVerse(name) ? 200 : getEditorMaxWidth(name) }
  }

  /** The line goes from all lists. The last one stays, so that there is something to write in. */
  removeEditorAndFocus({ editorName, editorIndex }: PoemTextPlace) {
    if (this.data.getIn(editorName).length < 2) return
    recordStep(() => {
      for (const name of editorNames) this.changeList(name, (lines) => lines.toSpliced(editorIndex, 1))
    })
    this.texts.setCurrent({ editorName, editorIndex: Math.max(editorIndex - 1, 0) })
  }

  private changeList(name: PoemEditorName, change: (lines: PoemLine[]) => PoemLine[]) {
    this.data.set(name, change(this.data.getIn(name) ?? []))
  }
}

function withWidth(line: PoemLine, editorWidth: number): PoemLine {
  return {
    ...line,
    editorWidth,
    richText: { ...line.richText, textLines: clearLayoutLines(line.richText) },
    annotationData: setAnnotationEditorWidth(line.annotationData, editorWidth),
  }
}
