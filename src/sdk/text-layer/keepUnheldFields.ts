import { isEqual, pick } from 'lodash-es'
import type { RichText, TextLine, TextRun } from './RichText'

/**
 * The engine holds only what it draws. What else the last stored form had, such as the fields of newer programs, is
 * given to the same paragraphs and runs of the new form.
 */
export function keepUnheldFields(richText: RichText, last: RichText | undefined): RichText {
  if (!last) return richText
  const textLines = richText.textLines.map((line, index) => {
    const lastLine = findLast(line, index)
    if (!lastLine) return line
    const kept = keepInLine(line, lastLine)
    // The steps of the slide's history share the paragraphs that didn't change.
    return isEqual(kept, lastLine) ? lastLine : kept
  })
  return { ...pick(last, '_unknownFields'), ...richText, textLines }

  /** An edit changes one stretch of paragraphs: those before it keep their place, those behind it their place from the end. */
  function findLast(line: TextLine, index: number): TextLine | undefined {
    const fromStart = last!.textLines[index]
    const fromEnd = last!.textLines[last!.textLines.length - richText.textLines.length + index]
    return [fromStart, fromEnd].find((candidate) => candidate && textOf(candidate) === textOf(line)) ?? fromStart
  }
}

const textOf = ({ textRuns }: TextLine) => textRuns.map((run) => run.text).join('')

function keepInLine(line: TextLine, last: TextLine): TextLine {
  const isSameSplit = line.textRuns.length === last.textRuns.length
  const textRuns = line.textRuns.map((run, index): TextRun => {
    const lastRun = isSameSplit ? last.textRuns[index] : last.textRuns.find(({ text }) => text === run.text)
    return { ...pick(lastRun, ['_unknownFields', 'hyperlink']), ...run }
  })
  return { ...pick(last, '_unknownFields'), ...line, textRuns }
}
