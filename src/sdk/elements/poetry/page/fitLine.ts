import { setAnnotationEditorWidth } from '../records/annotationLists'
import { measurePoetryLineWidth } from '../records/measurePoetryLineWidth'
import type { PoemEditorName, PoemLine } from '../records/PoemRecord'
import { getEditorMaxWidth } from '../records/poemSizes'
import { clearLayoutLines } from '../records/poemText'

/** Of a verse without words, px. */
const EMPTY_VERSE_WIDTH = 200

/** The line in the width of another list. Verses of the original are as wide as their words. */
export function fitLine(line: PoemLine, name: PoemEditorName, isVerse: boolean): PoemLine {
  const isFitted = isVerse && name === 'editors'
  const verseWidth = () => measurePoetryLineWidth(line.richText.text ?? '') || EMPTY_VERSE_WIDTH
  const editorWidth = isFitted ? verseWidth() : getEditorMaxWidth(name)
  return {
    ...line,
    editorWidth,
    richText: { ...line.richText, textLines: clearLayoutLines(line.richText) },
    annotationData: setAnnotationEditorWidth(line.annotationData, editorWidth),
  }
}
