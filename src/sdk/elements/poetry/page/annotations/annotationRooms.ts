import { differenceWith, range, sumBy, uniq } from 'lodash-es'
import { colorBrushCreator } from '../../../../model/brushes'
import type { TextLine } from '../../../../text-layer/RichText'
import type { BusinessTextEditor } from '../../../../text-layer/BusinessTextEditor'
import { hideAllAnnotations, isSameRange } from '../../records/annotationLists'
import type { PoemAnnotation, PoemLine, TextRange } from '../../records/PoemRecord'
import { hiddenAnnotationUnderline, shownAnnotationUnderline } from '../../records/poemTextColors'
import { afterInsertion, afterRemoval, isInText } from '../textRanges'
import { layOutText } from './layOutText'

/**
 * Shown annotations lie below the row in which their words end. The text makes room for them there: an empty paragraph,
 * whose line spacing is as high as they are. It cuts the paragraph of the words in two where that goes on.
 */

const newLine = '\r\n'

/** Of the characters of a poem, px: the line spacing of a room is a multiple of it. */
const rowHeight = 1.140625 * 42
/** Px above and below the annotations. */
const roomPadding = 5

/** An annotation's text is this much narrower than the line, px. */
export const annotationInset = 35

/** The left margin of a room between two paragraphs that were two before. It shows nowhere. */
const marginBetweenParagraphs = 1

const dashStyle = { offset: 0, dashes: [2, 4] }

export const isShown = ({ annotationEditor }: PoemAnnotation) => annotationEditor?.isVisible ?? false

/** In the engine's characters, of which a pair of surrogates is one. */
const lengthOf = ({ textRuns }: TextLine) => textRuns.reduce((sum, { text = '' }) => sum + [...text].length, 0)

/** Formats may part the two characters of a line break. */
const wordsOf = (text = '') => text.replace(/[\r\n]/g, '')

const isEmpty = ({ textRuns }: TextLine) => textRuns.every(({ text }) => wordsOf(text) === '')

function withoutNewLine(paragraph: TextLine): TextLine {
  const textRuns = paragraph.textRuns.map((run) => ({ ...run, text: wordsOf(run.text) }))
  return { ...paragraph, textRuns: textRuns.filter(({ text }) => text), lines: [] }
}

const moveRanges = (line: PoemLine, move: <Range extends TextRange>(range: Range) => Range) => ({
  ...line,
  annotationData: line.annotationData.map(move),
  maskData: line.maskData.map(move),
})

/**
 * Of the last character that is explained, -1 without any. Whoever selects whole paragraphs selects the line breaks behind
 * them, too.
 */
function lastOffset({ richText }: PoemLine, { startOffset, length }: TextRange): number {
  const chars = richText.textLines.flatMap(({ textRuns }) => textRuns.flatMap(({ text = '' }) => [...text]))
  const explained = chars.slice(startOffset, startOffset + length)
  const last = explained.findLastIndex((char) => wordsOf(char))
  return last < 0 ? -1 : startOffset + last
}

/** Of the paragraph that holds the character, -1 beyond the text. */
function paragraphAt({ richText }: PoemLine, offset: number): number {
  if (offset < 0) return -1
  let end = 0
  return richText.textLines.findIndex((paragraph) => (end += lengthOf(paragraph)) > offset)
}

/** Takes out the paragraph below the one with the index, if it is a room. */
function closeRoomBelow(line: PoemLine, index: number): PoemLine {
  const { textLines } = line.richText
  const [above, room, below] = textLines.slice(index, index + 3)
  if (!room || !isEmpty(room)) return line

  const keepsParagraphs = below && room.marginLeft === marginBetweenParagraphs
  const joined = withoutNewLine(above)
  const paragraphs = keepsParagraphs
    ? [above, below]
    : [{ ...joined, textRuns: [...joined.textRuns, ...(below?.textRuns ?? [])] }]
  const removedLength = below && !keepsParagraphs ? 2 * newLine.length : newLine.length
  const richText = { ...line.richText, textLines: textLines.toSpliced(index, 3, ...paragraphs) }
  richText.text = richText.textLines.flatMap(({ textRuns }) => textRuns.map(({ text }) => text)).join('')
  const end = sumBy(textLines.slice(0, index + 1), lengthOf)
  return { ...moveRanges(line, afterRemoval(end - newLine.length, removedLength)), richText }
}

/** The text as it is without annotations. */
export function closeRooms(line: PoemLine): PoemLine {
  const shown = line.annotationData.filter(isShown)
  // Annotations of one row share a room. An empty paragraph below that is the teacher's.
  const rows = uniq(shown.map((annotation) => paragraphAt(line, lastOffset(line, annotation)))).filter(
    (index) => index >= 0,
  )
  // From the last one on, so that the indexes before it stay right.
  return rows.toSorted((a, b) => b - a).reduce(closeRoomBelow, line)
}

/** For a text that is about to be edited, or to be taught with. */
export function hideAnnotations(line: PoemLine): PoemLine {
  if (!line.annotationData.some(isShown)) return line
  const closed = closeRooms(line)
  const underlineBrush = colorBrushCreator(hiddenAnnotationUnderline)
  const textLines = closed.richText.textLines.map((paragraph) => ({
    ...paragraph,
    // Only annotated words have a dashed line below them.
    textRuns: paragraph.textRuns.map((run) => (run.dashStyle && run.underlineBrush ? { ...run, underlineBrush } : run)),
  }))
  return {
    ...closed,
    richText: { ...closed.richText, textLines },
    annotationData: hideAllAnnotations(closed.annotationData),
  }
}

/** The offset behind the row that holds a character. */
function endOfRow(editor: BusinessTextEditor, offset: number): number {
  const { ParagraphOffset, Length } = editor.GetLinePropertyByDocumentOffset(offset)
  return editor.GetParagraphNodeByDocumentOffset(offset).StartOffset + ParagraphOffset + Length
}

function openRoom(editor: BusinessTextEditor, at: number, height: number): number {
  const { DocumentManager } = editor
  const paragraph = editor.GetParagraphNodeByDocumentOffset(at - 1)
  const isEndOfParagraph = paragraph.BehindOffset === at
  const text = isEndOfParagraph ? newLine : newLine + newLine
  const index = paragraph.ParagraphNumber
  editor.EditText({ startOffset: at, length: 0 }, text)
  DocumentManager.SetUnderlineStyle({}, { startOffset: at, length: text.length })
  DocumentManager.ChangeParagraphPropertyByIndexes([index], (room) => {
    room.LineSpacing = 10 * ((height + 2 * roomPadding) / rowHeight - 1) + 1
    room.MarginLeft = isEndOfParagraph ? marginBetweenParagraphs : 0
  })
  return text.length
}

export const changeAnnotations = (
  line: PoemLine,
  width: number,
  change: (annotations: PoemAnnotation[]) => PoemAnnotation[],
): PoemLine => changeMarks(line, width, (closed) => ({ ...closed, annotationData: change(closed.annotationData) }))

/**
 * Changes the marks of a line, and makes its text fit its annotations. `change` gets the line as it is without room for
 * them. `width` is that of the line, px.
 */
export function changeMarks(line: PoemLine, width: number, change: (closed: PoemLine) => PoemLine): PoemLine {
  const closed = closeRooms(line)
  const changed = change(closed)
  const removed = differenceWith(closed.annotationData, changed.annotationData, isSameRange)
  return layOutText(changed.richText, width, (editor) => {
    const { DocumentManager } = editor
    const isHere = (annotation: PoemAnnotation) => isInText(annotation, editor)
    const annotations = changed.annotationData.filter(isHere)
    for (const annotation of removed.filter(isHere)) DocumentManager.SetUnderlineStyle({}, annotation)
    for (const annotation of annotations) {
      const brush = isShown(annotation) ? shownAnnotationUnderline : hiddenAnnotationUnderline
      DocumentManager.SetUnderlineStyle({ brush, dashStyle }, annotation)
    }
    // What is typed before the first word doesn't belong to it.
    DocumentManager.ChangeParagraphPropertyByIndexes(range(editor.ParagraphCount), ({ DefaultRunProperty }) => {
      DefaultRunProperty.Underline = 'None'
    })
    const heights = new Map<number, number>()
    for (const annotation of annotations.filter(isShown)) {
      const last = lastOffset(changed, annotation)
      if (last < 0) continue
      const at = endOfRow(editor, last)
      heights.set(at, (heights.get(at) ?? 0) + heightOf(annotation, width))
    }
    let arranged = changed
    // From the last one on, so that the offsets before it stay right.
    for (const [at, height] of [...heights].toSorted(([a], [b]) => b - a))
      arranged = moveRanges(arranged, afterInsertion(at, openRoom(editor, at, height)))
    editor.ForceRedraw()
    return { ...arranged, richText: { ...editor.GetBusinessRichText(), sizeToContent: line.richText.sizeToContent } }
  })
}

const heightOf = ({ annotationEditor }: PoemAnnotation, width: number) =>
  layOutText(annotationEditor!.richText, width - annotationInset, ({ Height }) => Height)
