/*
 * Cuts a laid-out line into the parts that are drawn, and gives each its place along the line.
 * `createLineParts` walks the line's chars once, gathers like chars into runs, makes an embedded
 * element a part by itself and sums up the lengths as positions. Only when the text has joining
 * chars does `turnRightToLeft` then shift the finished parts, so it relies on their bounds being
 * set.
 */
import { TextChar } from '../text/chars'
import { EditorDefaults } from '../values/constants'
import { placeText } from './joinedText'
import type { LineDirection } from './lineDirections'
import { ExtensionCharVisual, type LineInfo, type LinePart } from './lineRecords'
import { LineRun } from './LineRun'
import type { ParagraphBase } from './ParagraphBase'
import type { ParagraphText } from './paragraphText'

/** What stands in a line, one behind the other from 0 on: runs of chars with one formatting, and embedded elements. */
export function createLineParts(
  paragraph: ParagraphBase,
  { chars, formats, charInfos, lengths, hasJoining }: ParagraphText,
  { LineProperty: { ParagraphOffset, Length } }: LineInfo,
): LinePart[] {
  const { direction } = paragraph
  const parts: LinePart[] = []
  let position = 0
  let index = ParagraphOffset
  while (index < ParagraphOffset + Length) {
    const start = index++
    const char = chars[start]
    const runProperty = paragraph.GetRenderRunProperty(paragraph.ParagraphNode.StartOffset + start)
    let part: LinePart
    if (char instanceof TextChar) {
      // Of what is drawn as one piece: tabs have a width of their own, and columns turn only some chars.
      const kindOf = (at: number) => (chars[at].Equals(EditorDefaults.Tab) ? 'tab' : charInfos[at].IsNeedRotation)
      // Without joining chars the formatting alone splits runs. With them, a tab or a change of
      // rotation does too, except that a char of length 0 stays with the run before it, whatever
      // its kind.
      const isAlike = () =>
        formats[index] === formats[start] &&
        chars[index] instanceof TextChar &&
        (!hasJoining || !lengths[index] || kindOf(index) === kindOf(start))
      while (index < ParagraphOffset + Length && isAlike()) index++
      const run = {
        Index: start - ParagraphOffset,
        Chars: chars.slice(start, index) as TextChar[],
        CharInfos: charInfos.slice(start, index),
        Lengths: lengths.slice(start, index),
        RunProperty: runProperty,
      }
      const isJoined = hasJoining && run.CharInfos.some((charInfo) => charInfo.IsJoining)
      // Handed over as a function, so nothing is measured here; runs without joining chars get
      // none.
      part = new LineRun(run, direction, position, isJoined ? () => placeText(paragraph, run) : undefined)
    } else {
      part = new ExtensionCharVisual()
      part.View = char.Render(runProperty)
      part.LogicalCenter = char.LogicalCenter
      part.Bounds = direction.rect(position, 0, direction.length(char.Size), direction.thickness(char.Size))
    }
    position += direction.length(part.Bounds)
    parts.push(part)
  }
  if (hasJoining) turnRightToLeft(parts, direction)
  return parts
}

/** Neighbours that are read from right to left stand so, too. */
function turnRightToLeft(parts: readonly LinePart[], { along, length, move }: LineDirection) {
  const isTurned = (part?: LinePart) => part instanceof LineRun && part.IsRightToLeft
  let end = 0
  while (end < parts.length) {
    const start = end++
    if (!isTurned(parts[start])) continue
    while (isTurned(parts[end])) end++
    // The slice is a copy, so reversing it changes bounds only. The parts keep their text order,
    // which their char indexes depend on.
    const turned = parts.slice(start, end)
    let position = along(parts[start].Bounds)
    for (const { Bounds } of turned.reverse()) {
      // Two turned parts at 10 and 40, with lengths 30 and 20, swap: the second moves by -30 to
      // 10, the first by 20 to 30. Together they still fill 10 to 60, so later parts need no move.
      move(Bounds, position - along(Bounds), 0)
      position += length(Bounds)
    }
  }
}
