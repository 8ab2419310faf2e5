import { range } from 'lodash-es'
import type { Size } from '../../../kernel/base/PositionInfo'

const MIN_FONT_SIZE = 8
/** In font sizes. */
export const LINE_HEIGHT = 1.15

/** Between these, a line may end: Latin words stay whole, and closing signs with what they close. */
const linePart = /[!-~]+|.[，。、；：！？…”’）》】]*/gsu
const letterWidth = (letter: string) => (letter <= '~' ? 0.6 : 1)

/** The widths of the parts of a text, roughly. A Chinese letter is 1 wide. */
export const partWidths = (text = ''): number[] =>
  (text.match(linePart) ?? []).map((part) => [...part].reduce((width, letter) => width + letterWidth(letter), 0))

export function countLines(parts: readonly number[], lineWidth: number): number {
  let [lines, used] = [1, 0]
  for (const part of parts) {
    if (used > 0 && used + part > lineWidth) [lines, used] = [lines + 1, 0]
    // What is longer than a line is broken.
    lines += Math.max(0, Math.ceil(part / lineWidth) - 1)
    used += part
  }
  return lines
}

/** The largest size, up to `largest`, in which the lines of the text fit into a box. */
export function fittingFontSize(text: string | undefined, { width, height }: Size, largest: number): number {
  const parts = partWidths(text)
  const fits = (size: number) => countLines(parts, width / size) * size * LINE_HEIGHT <= height
  return range(largest, MIN_FONT_SIZE, -1).find(fits) ?? MIN_FONT_SIZE
}
