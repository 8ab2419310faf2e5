import { List } from '../values/collections'
import type { LineCharVisual, LineInfo } from './lineRecords'

/** The indexes of a line's chars, in runs of neighbours with the same key. A char without a key is in no run. */
export function seriesOf(
  { CharVisuals }: LineInfo,
  keyOf: (char: LineCharVisual, index: number) => unknown,
): List<List<number>> {
  const series = new List<List<number>>()
  let last: unknown = null
  CharVisuals.forEach((char, index) => {
    const key = keyOf(char, index)
    if (key !== null) {
      if (key === last) series.last().push(index)
      else series.push(new List([index]))
    }
    last = key
  })
  return series
}
