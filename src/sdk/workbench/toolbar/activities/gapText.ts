import { sumBy } from 'lodash-es'
import type { EditContainer } from '../../../elements/activity/create/ActivityEditData'
import { defaultGapSizeIndex, gapBaseFontSize, gapSizes } from '../../../elements/activity/kinds/activityKinds'
import { lineSpaceMap } from '../../../text-layer/formatting/textPropertyMaps'
import type { RichText } from '../../../text-layer/RichText'
import { richTextSaveInfoCreator } from '../../../text-layer/richTextSaveInfoCreator'
import { countLines, LINE_HEIGHT, partWidths } from './fittingFontSize'

/** Leaves room for the cards that are laid into the lines. */
const lineSpace = lineSpaceMap[1.5]
const linePitch = 1.3 * LINE_HEIGHT
/** In widths of a letter. */
const blankWidth = gapSizes[defaultGapSizeIndex].width / gapBaseFontSize

/** How high the sentences are in lines of this width, px. */
export function gapTextHeight(sentences: readonly EditContainer[], width: number, fontSize: number): number {
  const lines = sumBy(sentences, ({ materials = [] }) => {
    const parts = materials.flatMap(({ type, text }) => (type === 'FillingItem' ? blankWidth : partWidths(text)))
    return countLines(parts, width / fontSize)
  })
  return lines * fontSize * linePitch
}

/** Blanks stand for the answers. */
export function textWithGaps(sentences: readonly EditContainer[], fontSize: number, foreground: string): RichText {
  // The player draws no text that reads as nothing.
  const lines = sentences.map(({ materials = [] }) => materials.map(({ text }) => text).join(''))
  const richText = richTextSaveInfoCreator({ text: lines.join('\n'), fontSize, foreground, lineSpace })
  const textLines = richText.textLines.map((line, index) => {
    const run = line.defaultRunProperty!
    const runs = (sentences[index].materials ?? []).map(({ type, text }) => ({
      ...run,
      text,
      ...(type === 'FillingItem' && { extensions: [{ _type: 'ActivityCharSaveInfo', underlineLevel: 4 }] }),
    }))
    const isLast = index === lines.length - 1
    return { ...line, textRuns: isLast ? runs : [...runs, { ...run, text: '\r\n' }] }
  })
  return { ...richText, textLines }
}
