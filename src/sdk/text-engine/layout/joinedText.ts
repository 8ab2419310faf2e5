/*
 * Measures text whose chars join as one piece, so that each char gets the room it has beside its
 * neighbours. `measureWords` walks a paragraph in stretches of one formatting without white space
 * and overwrites their entries in `lengths` in place. It gets the new values from `placeText`,
 * which builds the CSS font and asks the measurer.
 */
import type { CharPlace } from '../fonts/CharMeasurer'
import { pageMeasurer } from '../fonts/pageMeasurer'
import { VirtualLayer } from '../fonts/VirtualLayer'
import { TextChar } from '../text/chars'
import type { LineRun } from './LineRun'
import type { ParagraphBase } from './ParagraphBase'
import type { ParagraphText } from './paragraphText'

/** Where the chars of a text stand that is drawn as one piece. */
export function placeText(
  { measurer = pageMeasurer }: Pick<ParagraphBase, 'measurer'>,
  { Chars, RunProperty }: Pick<LineRun, 'Chars' | 'RunProperty'>,
): readonly CharPlace[] | undefined {
  const { FontFamily, FontWeight, FontSize, FontStyle, FontVariants } = RunProperty
  // Any variant but Normal is measured at half size: a `FontSize` of 32 gives 16.
  const font = { FontFamily, FontWeight, FontSize: FontVariants === 'Normal' ? FontSize : FontSize / 2 }
  const cssFont = VirtualLayer.buildFontInfo(font, FontStyle === 'Italic' ? 'italic' : 'normal')
  const texts = Chars.map((char) => char.TextCharObject)
  return measurer.place?.(cssFont, texts)
}

/** Chars that join take the room that they have in their words, and not what each would take alone. */
export function measureWords(
  paragraph: ParagraphBase,
  { chars, formats, charInfos }: Pick<ParagraphText, 'chars' | 'formats' | 'charInfos'>,
  lengths: number[],
) {
  const isInWord = (index: number) => chars[index] instanceof TextChar && !!chars[index].TextCharObject.trim()
  let end = 0
  while (end < chars.length) {
    const start = end++
    while (isInWord(start) && formats[end] === formats[start] && isInWord(end)) end++
    if (!charInfos.slice(start, end).some((charInfo) => charInfo.IsJoining)) continue

    const RunProperty = paragraph.GetRenderRunProperty(paragraph.ParagraphNode.StartOffset + start)
    const places = placeText(paragraph, { Chars: chars.slice(start, end) as TextChar[], RunProperty })
    // `place` is optional in a measurer; without a result the lengths stay as they were.
    places?.forEach((place, index) => (lengths[start + index] = place.length))
  }
}
