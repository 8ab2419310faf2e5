import type { SaveRecord } from '../../../../kernel/base/SaveRecord'
import type { RichText, TextRun } from '../../../../text-layer/RichText'
import { defaultGapSizeIndex, gapBaseFontSize, gapSizes } from '../../kinds/activityKinds'

/** The letters of an older font whose blanks have these names. */
const blanksOfFont = ['4', '5', '8']

/** Nothing for a run that is no gap. */
function gapLevelOf({ extensions, text = '', fontFamily }: TextRun): number | undefined {
  const level: number | undefined = extensions?.[0]?.underlineLevel
  if (level) return level
  return blanksOfFont.includes(text) && fontFamily?.source?.includes('VxFont') ? Number(text) : undefined
}

/** The blank that the text shows in place of the run. The text gives the run back as it was. */
function gapSpan(level: number, { fontSize = gapBaseFontSize, extensions = [] }: TextRun): SaveRecord {
  const { width, height } = gapSizes[level] ?? gapSizes[defaultGapSizeIndex]
  const scale = fontSize / gapBaseFontSize
  return {
    type: 'span',
    className: 'gap',
    text: ' ',
    size: { Width: width * scale, Height: height * scale },
    rawData: extensions,
  }
}

/** The text of a gap filling with blanks to fill. */
export function transformGapText(richText: RichText): RichText {
  const withGap = (run: TextRun): TextRun => {
    const level = gapLevelOf(run)
    return level === undefined ? run : { ...run, extensions: [gapSpan(level, run)] }
  }
  const textLines = richText.textLines.map((line) => ({ ...line, textRuns: line.textRuns.map(withGap) }))
  return { ...richText, textLines }
}
