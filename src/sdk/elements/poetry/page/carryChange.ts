import { differenceWith, isEqual, omit, sortBy } from 'lodash-es'
import { changeAnnotationEditor, isSameRange, setAnnotationEditorWidth } from '../records/annotationLists'
import type { PoemAnnotation, PoemLine } from '../records/PoemRecord'
import { clearLayoutLines } from '../records/poemText'
import { changeMarks, closeRooms, isShown } from './annotations/annotationRooms'

/** Of a line without room for annotations, in the engine's characters. */
const charsOf = ({ richText }: PoemLine) =>
  richText.textLines.flatMap(({ textRuns }) =>
    textRuns.flatMap(({ text = '', ...run }) => {
      // Underlines belong to annotations.
      const look = omit(run, ['decoration', 'underlineBrush', 'dashStyle'])
      return [...text].map((char) => ({ char, look }))
    }),
  )

/** Of two lines without room for annotations. */
export const hasSameWords = (line: PoemLine, other: PoemLine) =>
  isEqual(
    charsOf(line).map(({ char }) => char),
    charsOf(other).map(({ char }) => char),
  )

/**
 * Does to the copy of a line what was done to the marks and the look of the line, and leaves all else in the copy as it
 * is. One with other words, such as an older text, has marks of its own. `width` is that of the copy, px.
 */
export function carryChange(before: PoemLine, after: PoemLine, copy: PoemLine, width: number): PoemLine {
  const [was, is, present] = [before, after, copy].map(closeRooms)
  if (!hasSameWords(was, present)) return copy

  const goneMasks = differenceWith(was.maskData, is.maskData, isSameRange)
  const newMasks = differenceWith(is.maskData, [...was.maskData, ...present.maskData], isSameRange)
  const maskData = [...differenceWith(present.maskData, goneMasks, isSameRange), ...newMasks]

  const goneAnnotations = differenceWith(was.annotationData, is.annotationData, isSameRange)
  const changedAnnotations = differenceWith(is.annotationData, was.annotationData, isSameAnnotation)
  const others = differenceWith(present.annotationData, [...goneAnnotations, ...changedAnnotations], isSameRange)
  const openHere = present.annotationData.filter(isShown)
  const carried = changedAnnotations.map((annotation) => {
    const isVisible = openHere.some((other) => isSameRange(other, annotation))
    return changeAnnotationEditor(() => ({ isVisible }))(annotation)
  })
  const annotationData = sortBy([...others, ...setAnnotationEditorWidth(carried, width)], 'startOffset')

  const hasNewLook = !isEqual(charsOf(was), charsOf(is))
  const richText = hasNewLook ? { ...is.richText, textLines: clearLayoutLines(is.richText) } : present.richText
  const isLaidOutAnew = hasNewLook || !isEqual(annotationData, present.annotationData)
  // Masks need no room.
  if (!isLaidOutAnew && present === copy) return { ...copy, maskData }
  return changeMarks(copy, width, (closed) => ({ ...closed, richText, maskData, annotationData }))
}

const isSameAnnotation = (annotation: PoemAnnotation, other: PoemAnnotation) =>
  isSameRange(annotation, other) && isEqual(annotation.annotationEditor?.richText, other.annotationEditor?.richText)
