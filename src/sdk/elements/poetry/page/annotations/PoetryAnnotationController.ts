/*
 * Adds, removes, opens and rewrites the explanations of words in the lines of a poem. The
 * selection and the current place come from PoemTexts. Removing, toggling and rewriting build a
 * function from line to line that goes through changeAnnotations, which lays out the text with
 * room for what is shown; changeLine or changeView then applies it within a recorded step. hideAll
 * writes to the page data directly instead.
 */
import { sortBy } from 'lodash-es'
import { recordStep } from '../../../../editing/history/recordStep'
import { poetryLogger } from '../../poetryLogger'
import { changeAnnotationEditor } from '../../records/annotationLists'
import type { PoemAnnotation, PoemEditorName, PoemLine, TextRange } from '../../records/PoemRecord'
import { getEditorMaxWidth } from '../../records/poemSizes'
import { createPoetryRichText } from '../../records/poemText'
import { annotationHeadColor } from '../../records/poemTextColors'
import type { RichText } from '../../../../text-layer/RichText'
import type { PoemTexts } from '../PoemTexts'
import type { PoemTextPlace } from '../poemTextPlace'
import { findOverlappingSegments, hasOverlappingSegment } from '../textRanges'
import { changeAnnotations, hideAnnotations } from './annotationRooms'

/** Not shown yet. */
function createAnnotation(words: string, range: TextRange, editorWidth: number): PoemAnnotation {
  // It has to start hidden: addAnnotationData toggles it right after storing it, and would close
  // one that was visible. For the words 床前 its text starts as 【床前】：.
  return {
    ...range,
    _type: 'AnnotationDataSaveInfo',
    annotationEditor: {
      _type: 'AnnotationEditor',
      isVisible: false,
      editorWidth,
      richText: createPoetryRichText({
        text: `【${words}】：`,
        foreground: annotationHeadColor,
        fontFamily: 'Microsoft YaHei UI',
      }),
    },
  }
}

/** Explanations of words, below the row that the words are in. */
export class PoetryAnnotationController {
  constructor(private readonly texts: PoemTexts) {}

  isOverlayAnnotation(): boolean {
    const { selection, currentLine } = this.texts
    return Boolean(selection && currentLine && hasOverlappingSegment(currentLine.annotationData, selection))
  }

  /** Explains the selected words. The explanation is typed next. */
  addAnnotationData() {
    const { selection, editor, current, currentLine } = this.texts
    if (!selection || !editor || !current || !currentLine) return this.complain()
    // A selection across paragraphs holds line breaks, which would otherwise split the head of the
    // explanation.
    const words = editor.GetText(selection.startOffset, selection.length).replaceAll('\r\n', '')
    // Nothing but line breaks was selected, so there is no word to explain.
    if (!words) return
    const created = createAnnotation(words, selection, getEditorMaxWidth(current.editorName))
    const annotationData = sortBy([...currentLine.annotationData, created], 'startOffset')
    // sortBy moves the objects without copying them, so the new one is found by identity. Between
    // annotations that start at 0 and 6, one that starts at 3 gets index 1.
    const place = { ...current, annotationIndex: annotationData.indexOf(created) }
    recordStep(() => {
      // The annotation is stored before it is toggled, because the toggle finds it by its index in
      // the line.
      this.texts.changeLine(current, (line) => ({ ...line, annotationData }))
      this.annotationToggle(place)
    })
    this.texts.setCurrent(place)
  }

  /** Those of the selected words. */
  removeAnnotationData() {
    const { selection, current, currentLine } = this.texts
    if (!selection || !current || !currentLine) return this.complain()
    // The selection counts characters with the rooms in the text, while the filter gets
    // annotations whose offsets have been moved back. Their order stays the same, so indexes found
    // here still fit there.
    const touched = findOverlappingSegments(currentLine.annotationData, selection)
    const remove = this.change(current, (annotations) => annotations.filter((_, index) => !touched.includes(index)))
    recordStep(() => this.texts.changeLine(current, remove))
  }

  private complain() {
    poetryLogger().error('selectionSegment 或文本实例不存在，请检查！')
  }

  /** Shows or hides the explanation of a word. */
  annotationToggle(place: PoemTextPlace) {
    // Whether an explanation is open belongs to one view, so this goes through changeView and not
    // changeLine.
    const toggle = this.changeEditor(place, ({ isVisible }) => ({ isVisible: !isVisible }))
    recordStep(() => this.texts.changeView(place, toggle))
  }

  /** The explanation of the word that holds a character, if there is one. */
  noteToggle(place: PoemTextPlace, offset: number) {
    if (this.texts.selection) return
    // The end is exclusive: a range from 2 with length 3 holds 2, 3 and 4, but not 5.
    const isHit = ({ startOffset, length }: TextRange) => startOffset <= offset && offset < startOffset + length
    const annotationIndex = this.texts.getLine(place)?.annotationData.findIndex(isHit) ?? -1
    if (annotationIndex >= 0) this.annotationToggle({ ...place, annotationIndex })
  }

  /**
   * The explanation's new text may be higher or lower than before, so the line is laid out again
   * with it.
   */
  updateAnnotationEditor(place: PoemTextPlace, richText: RichText) {
    const write = this.changeEditor(place, () => ({ richText }))
    recordStep(() => this.texts.changeLine(place, write))
  }

  /** For the line of an annotation. */
  private changeEditor(place: PoemTextPlace, change: Parameters<typeof changeAnnotationEditor>[0]) {
    const changeOne = changeAnnotationEditor(change)
    // Without an annotationIndex in the place, no annotation matches and all stay as they are.
    return this.change(place, (annotations) =>
      annotations.map((annotation, index) => (index === place.annotationIndex ? changeOne(annotation) : annotation)),
    )
  }

  private change({ editorName }: PoemTextPlace, change: (annotations: PoemAnnotation[]) => PoemAnnotation[]) {
    return (line: PoemLine) => changeAnnotations(line, getEditorMaxWidth(editorName), change)
  }

  /** Before the words are edited or taught with, which is no step of the history. */
  hideAll(editorName: PoemEditorName) {
    const { data } = this.texts
    const lines = data.getIn(editorName) ?? []
    const hidden = lines.map(hideAnnotations)
    // hideAnnotations returns the same object for a line that shows none, so comparing identities
    // is enough to avoid a needless write.
    if (hidden.some((line, index) => line !== lines[index]))
      data.set(editorName, hidden, { UNSAFE_STATE_REVERSIBLE: false })
  }
}
