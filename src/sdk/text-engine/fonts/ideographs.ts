import type { CharMeasurer } from './CharMeasurer'

const ideograph = /^[㐀-䶿一-鿿]$/

/** One that is wide in every hand, and one that is narrow. */
const [wide, narrow] = '一日'

/**
 * Ideographs fill a square as large as the font, also those of the font that stands in for one without them. So one of
 * them is measured for all: a page may wait 0.3 ms for each, and a text has hundreds. Fonts with ideographs of different
 * widths have theirs measured one by one.
 */
export function getMeasuredText(text: string, cssFont: string, fontSize: number, measurer: CharMeasurer): string {
  if (!ideograph.test(text)) return text
  const isSquare = [wide, narrow].every((sample) => Math.abs(measurer.measure(cssFont, sample).width - fontSize) <= 0.5)
  return isSquare ? wide : text
}
