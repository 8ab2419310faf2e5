/*
 * Evens out the two copies of a line when a stored page has marks in one of them only. The lists
 * are all worked out from the stored data before the first is written, so that no list is built
 * from a half joined page. A line that is missing is made from its twin; one with the same words
 * gets the masks, annotations and bold characters that only the twin has.
 */
import { differenceWith, isEqual, sortBy, zip } from 'lodash-es'
import type { ColorBrush } from '../../../model/brushes'
import type { RichText } from '../../../text-layer/RichText'
import { isSameRange, setAnnotationEditorWidth } from '../records/annotationLists'
import { poemEditorNames, twinOf, type PoemLine } from '../records/PoemRecord'
import { getEditorMaxWidth } from '../records/poemSizes'
import { changeMarks, closeRooms, hideAnnotations } from './annotations/annotationRooms'
import { layOutText } from './annotations/layOutText'
import { hasSameWords } from './carryChange'
import { fitLine } from './fitLine'
import { isShi } from './isShi'
import type { PoemPageData } from './PoemPageModel'

/**
 * Stored pages may have the marks of a line in one of its copies only. Whoever edits the page gets them in both. This is no
 * step of the history.
 */
export function joinCopies(data: PoemPageData) {
  const joined = poemEditorNames.map((name) => {
    const width = getEditorMaxWidth(name)
    const lines = zip(data.getIn(name), data.getIn(twinOf[name])).map(([line, twin]) => {
      // zip fills up the shorter list with undefined, so where the line is missing the twin
      // exists. Its annotations are hidden first, since their rooms were laid out for another
      // width.
      if (!line) return fitLine(hideAnnotations(twin!), name, isShi(data))
      return twin ? addMarksOf(twin, line, width, data.getIn('keyPointBrush')) : line
    })
    return [name, lines] as const
  })
  for (const [name, lines] of joined)
    if (!isEqual(lines, data.getIn(name) ?? [])) data.set(name, lines, { UNSAFE_STATE_REVERSIBLE: false })
}

/** Copies that differ in their words stay as they are. */
function addMarksOf(twin: PoemLine, line: PoemLine, width: number, keyPointBrush?: ColorBrush): PoemLine {
  // Rooms add line breaks to the text, so words and offsets can be compared only once they are out
  // of both copies.
  const present = closeRooms(line)
  const other = hideAnnotations(twin)
  if (!hasSameWords(present, other)) return line

  const masks = differenceWith(other.maskData, present.maskData, isSameRange)
  const annotations = differenceWith(other.annotationData, present.annotationData, isSameRange)
  const isBold = boldCharsOf(present.richText)
  // With equal words an index means the same character in both. If the twin is bold at 0 and 1 and
  // the line at 1, this gives [0].
  const keyPoints = boldCharsOf(other.richText).flatMap((isKey, index) => (isKey && !isBold[index] ? [index] : []))
  if (masks.length + annotations.length + keyPoints.length === 0) return line
  return changeMarks(line, width, (closed) => ({
    ...closed,
    richText: layOutText(closed.richText, width, (editor) => {
      // Formatting changes no lengths, so the offsets stay right from one character to the next.
      for (const startOffset of keyPoints) {
        editor.DocumentManager.SetFontWeight('Bold', { startOffset, length: 1 })
        if (keyPointBrush) editor.DocumentManager.SetForeground(keyPointBrush.color, { startOffset, length: 1 })
      }
      return editor.GetBusinessRichText()
    }),
    maskData: [...closed.maskData, ...masks],
    annotationData: sortBy([...closed.annotationData, ...setAnnotationEditorWidth(annotations, width)], 'startOffset'),
  }))
}

/**
 * One entry for each character, a surrogate pair counting as one, as in the engine's offsets.
 */
const boldCharsOf = ({ textLines }: RichText) =>
  textLines.flatMap(({ textRuns }) =>
    textRuns.flatMap(({ text = '', fontWeight }) => [...text].map(() => fontWeight === 'Bold')),
  )
