import type { ColorBrush } from '../../../model/brushes'
import type { CharChangeEventArgs } from '../../../text-engine/values/events'
import type { RichText, TextLine } from '../../../text-layer/RichText'
import {
  type NewRichText,
  richTextSaveInfoCreator,
  SizeToContentForText,
} from '../../../text-layer/richTextSaveInfoCreator'
import type { PoemLine } from './PoemRecord'

export const createPoetryRichText = (options: NewRichText): RichText =>
  richTextSaveInfoCreator({
    foreground: 'rgba(0,0,0,1)',
    fontFamily: 'KaiTi',
    fontSize: 24,
    sizeToContent: SizeToContentForText.Height,
    lineSpace: 5,
    ...options,
  })

export const emptyPoetryEditor: Readonly<PoemLine> = {
  _type: 'ClasssiWorksEditorSaveInfo',
  annotationData: [],
  maskData: [],
  editorWidth: 200,
  richText: createPoetryRichText({}),
}

/** For a text that is about to get another width. */
export const clearLayoutLines = ({ textLines }: RichText): TextLine[] =>
  textLines.map((line) => ({ ...line, lines: [] }))

/** Only the important words of an annotation, which are bold, have a colour of the skin. */
export function recolorAnnotationRuns(richText: RichText, foreground: ColorBrush): RichText {
  const textLines = richText.textLines.map((line) => ({
    ...line,
    textRuns: line.textRuns.map((run) => (run.fontWeight === 'Bold' ? { ...run, foreground } : run)),
  }))
  return { ...richText, textLines }
}

/** Whether only the look of the characters has changed. */
export function isSameCharReplacement({ InsertedChars, RemovedChars }: CharChangeEventArgs): boolean {
  const removed = [...RemovedChars]
  return InsertedChars.Count === removed.length && [...InsertedChars].every((char, index) => char === removed[index])
}

/** Pictures of things, animals and faces. */
const emoji = /[\u{1f300}-\u{1f3ff}\u{1f400}-\u{1f64f}]/gu
export const stripEmoji = (text: string) => text.replace(emoji, '')
