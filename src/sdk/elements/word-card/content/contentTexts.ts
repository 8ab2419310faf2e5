/*
 * Builds the rich texts of the content and marks the parts that matter in them. highlightContent
 * picks the treatment by content type, and both treatments go through styleCharacters, which
 * restyles a range of characters. Nothing is changed in place: lines and runs that get a new look
 * are copied, and the rest are passed on as they are.
 */
import { clamp } from 'lodash-es'
import { colorBrushCreator } from '../../../model/brushes'
import type { RichText, TextLine, TextRun } from '../../../text-layer/RichText'
import {
  richTextSaveInfoCreator,
  SizeToContentForText,
  type NewRichText,
} from '../../../text-layer/richTextSaveInfoCreator'
import { contentTextColor, EnglishWordContentType, highlightColor } from '../wordContent'

/**
 * The look is spread last, so its fields win over the defaults.
 */
export function createContentRichText(text = '', look: NewRichText = {}): RichText {
  return richTextSaveInfoCreator({
    text,
    sizeToContent: SizeToContentForText.Height,
    fontSize: 24,
    lineSpace: 6,
    foreground: contentTextColor,
    ...look,
  })
}

type Look = Partial<Pick<TextRun, 'fontWeight' | 'foreground'>>

const bold: Look = { fontWeight: 'Bold' }
const highlighted: Look = { foreground: colorBrushCreator(highlightColor) }

/** Runs are cut where the look changes. */
function styleCharacters(line: TextLine, start: number, end: number, look: Look): TextLine {
  // Position of the current run in the whole line; start and end count from the beginning of the
  // line.
  let runStart = 0
  const textRuns = line.textRuns.flatMap((run) => {
    const { text = '' } = run
    // The range is cut to this run. With runs "Hello " and "world" and the range 4 to 8, the first
    // run gives 4 to 6 and the second 0 to 2.
    const from = clamp(start - runStart, 0, text.length)
    const to = clamp(end - runStart, 0, text.length)
    runStart += text.length
    if (from === to) return run
    const pieces = [
      { ...run, text: text.slice(0, from) },
      { ...run, ...look, text: text.slice(from, to) },
      { ...run, text: text.slice(to) },
    ]
    // Empty pieces are dropped, so a run that lies wholly in the range stays one run.
    return pieces.filter((piece) => piece.text)
  })
  return { ...line, textRuns }
}

const textOf = ({ textRuns }: TextLine) => textRuns.map(({ text = '' }) => text).join('')

/** The phrase stands before the first wide gap, or before the line break. */
function highlightPhrase(line: TextLine): TextLine {
  const text = textOf(line)
  // Without a gap the search gives -1, and the whole line counts as the phrase.
  const gap = text.search(/\s{2}/)
  return styleCharacters(line, 0, gap < 0 ? text.length : gap, { ...bold, ...highlighted })
}

/** The English sentence, with the translation in the paragraphs below it. */
function highlightSentence(line: TextLine, word: string): TextLine {
  const text = textOf(line)
  const whole = styleCharacters(line, 0, text.length, bold)
  // Splitting by an empty word would cut between all characters.
  if (!word) return whole
  // Each piece but the last is followed by the word. "Good, good" split by "good" gives "", ", "
  // and "", which marks 0 to 4 and 6 to 10.
  const places = text.toLowerCase().split(word.toLowerCase())
  let start = 0
  return places.slice(0, -1).reduce((styled, { length }) => {
    const end = start + length + word.length
    const next = styleCharacters(styled, start + length, end, highlighted)
    start = end
    return next
  }, whole)
}

/** Marks phrases before their translations, and the word in its example sentences. */
export function highlightContent(type: EnglishWordContentType, richText: RichText, word = ''): RichText {
  const { textLines } = richText
  if (type === EnglishWordContentType.PHRASE) return { ...richText, textLines: textLines.map(highlightPhrase) }
  if (type !== EnglishWordContentType.SENTENCE || textLines.length === 0) return richText
  const [sentence, ...translation] = textLines
  return { ...richText, textLines: [highlightSentence(sentence, word), ...translation] }
}
