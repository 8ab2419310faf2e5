import { TextChar } from '../text/chars'
import { ExtensionCharVisual, LineRun, type LineInfo, type LinePart } from './lineRecords'
import type { ParagraphBase } from './ParagraphBase'
import type { ParagraphText } from './paragraphText'

/** What stands in a line, one behind the other from 0 on: runs of chars with one formatting, and embedded elements. */
export function createLineParts(
  paragraph: ParagraphBase,
  { chars, formats, charInfos }: ParagraphText,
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
      const isAlike = () => formats[index] === formats[start] && chars[index] instanceof TextChar
      while (index < ParagraphOffset + Length && isAlike()) index++
      part = new LineRun(
        start - ParagraphOffset,
        chars.slice(start, index) as TextChar[],
        charInfos.slice(start, index),
        runProperty,
        direction,
        position,
      )
    } else {
      part = new ExtensionCharVisual()
      part.View = char.Render(runProperty)
      part.LogicalCenter = char.LogicalCenter
      part.Bounds = direction.rect(position, 0, direction.length(char.Size), direction.thickness(char.Size))
    }
    position += direction.length(part.Bounds)
    parts.push(part)
  }
  return parts
}
