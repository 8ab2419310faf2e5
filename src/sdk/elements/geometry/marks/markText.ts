/*
 * Picks a readable text colour for a label from the fill it stands on, and holds the blank text
 * record of a label. The colour that markColor returns can be handed to inColor, which repaints a
 * copy of a stored text with it.
 */
import { getGrayLevel } from '../../../kernel/utils/colors'
import { colorBrushCreator } from '../../../model/brushes'
import type { RichText, TextRun } from '../../../text-layer/RichText'
import { richTextSaveInfoCreator, SizeToContentForText } from '../../../text-layer/richTextSaveInfoCreator'
import type { MarkText } from '../records/geometryRecords'

export const lightMarkColor = '#ffffff'
const darkMarkColor = '#333333'

/**
 * The comparison is strict, so a gray level of exactly 0.5 still gets the dark colour.
 */
export const markColor = (fill: string) => (getGrayLevel(fill) < 0.5 ? lightMarkColor : darkMarkColor)

const center = { align: 2, verticalTextAlignment: 1 }

const emptyText = richTextSaveInfoCreator({
  ...center,
  sizeToContent: SizeToContentForText.WidthAndHeight,
  foreground: darkMarkColor,
  bold: true,
  fontSize: 24,
  fontFamily: 'Arial',
})

export const emptyMarkText: MarkText = {
  _type: 'MarkText',
  richText: emptyText,
  x: 0,
  y: 0,
  width: 0,
  height: 0,
  rotation: 0,
  isLocked: false,
  canClone: false,
  hasMask: false,
  borderThickness: 0,
  borderType: 'None',
}

/** Labels go by the fill, whatever colour they were stored in. */
export function inColor(richText: RichText, color: string): RichText {
  // Only the foreground changes; the run's other properties are carried over. Text, lines and runs
  // are all copied on the way, so the record passed in keeps its stored colours.
  const paint = (run: TextRun): TextRun => ({ ...run, foreground: colorBrushCreator(color) })
  return {
    ...richText,
    textLines: richText.textLines.map((line) => ({
      ...line,
      defaultRunProperty: line.defaultRunProperty && paint(line.defaultRunProperty),
      textRuns: line.textRuns.map(paint),
    })),
  }
}
