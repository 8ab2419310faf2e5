import type { LineInfo } from './lineRecords'
import type { ParagraphText } from './paragraphText'

/** The lines of the last layout, of use wherever the text is still the same. */
export class KnownLines {
  private readonly lines: readonly LineInfo[]
  /** Chars before the first change, and behind the last one. */
  private readonly sameBefore: number
  private readonly sameBehind: number
  /** Indexes of lines by the number of chars from their start to the end of the paragraph. */
  private readonly indexByRest = new Map<number, number>()

  constructor(lines: readonly LineInfo[], old: ParagraphText, current: ParagraphText) {
    this.lines = lines
    const oldLength = old.chars.length
    const length = current.chars.length
    // The length of a letter that joins follows those around it.
    const isSame = (oldIndex: number, index: number) =>
      old.chars[oldIndex] === current.chars[index] &&
      old.formats[oldIndex] === current.formats[index] &&
      old.lengths[oldIndex] === current.lengths[index]
    const shorter = Math.min(oldLength, length)
    let before = 0
    while (before < shorter && isSame(before, before)) before++
    let behind = 0
    while (behind < shorter && isSame(oldLength - 1 - behind, length - 1 - behind)) behind++
    this.sameBefore = before
    this.sameBehind = behind
    lines.forEach((line, index) => this.indexByRest.set(oldLength - line.LineProperty.ParagraphOffset, index))
  }

  /** Those that the change can't reach. A word that got shorter may move up into the line before it. */
  getLeading(): LineInfo[] {
    const reached = this.lines.findIndex(
      ({ LineProperty: line }) => line.ParagraphOffset + line.Length >= this.sameBefore,
    )
    return this.lines.slice(0, Math.max(reached - 1, 0))
  }

  /** The old line in the place of a new one, if both hold the same chars. */
  getSame(index: number, charCount: number): LineInfo | null {
    const line = this.lines[index]
    if (line?.CharVisualsCount !== charCount) return null
    return line.LineProperty.ParagraphOffset + charCount <= this.sameBefore ? line : null
  }

  /** All lines from a place behind the change on, if one of them began there. The first has an indent of its own. */
  getFollowing(charsLeft: number): readonly LineInfo[] | null {
    const index = charsLeft <= this.sameBehind ? this.indexByRest.get(charsLeft) : undefined
    return index ? this.lines.slice(index) : null
  }
}
