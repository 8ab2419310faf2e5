import type { CharInfo } from '../fonts/CharInfo'
import { TextChar, type Char } from '../text/chars'
import { joinPunctuation } from './joinPunctuation'
import { measureWords } from './joinedText'
import type { ParagraphBase } from './ParagraphBase'

/** What a paragraph is laid out from: one entry for each of its chars. */
export interface ParagraphText {
  readonly chars: readonly Char[]
  /** Indexes of their formatting. */
  readonly formats: readonly number[]
  /** Empty for embedded elements. */
  readonly charInfos: readonly CharInfo[]
  /** Px that they take of their line. */
  readonly lengths: readonly number[]
  /**
   * Indexes behind the words that they belong to. Ideographs, white space and embedded elements are alone, but for the
   * punctuation beside them.
   */
  readonly wordEnds: readonly number[]
  /** Whether some of them are drawn with their words. */
  readonly hasJoining: boolean
}

export function readText(paragraph: ParagraphBase): ParagraphText {
  const { ParagraphNode, CharsManager, PropertyManager, CharCacheInfoPool, direction } = paragraph
  const { StartOffset, EndOffset } = ParagraphNode
  const chars = CharsManager.Chars.asArray().slice(StartOffset, EndOffset)
  const charInfos = CharCacheInfoPool.GetCharCacheInfos().asArray().slice(StartOffset, EndOffset)
  const wordEnds = chars.map((_, index) => index + 1)
  for (const { Index, Length } of CharsManager.GetContinuousPhrases(StartOffset)) {
    const start = Index - StartOffset
    wordEnds.fill(start + Length, start, start + Length)
  }
  joinPunctuation(
    chars.map((char) => char.TextCharObject),
    wordEnds,
  )
  const formats = PropertyManager.RunProperties.asArray().slice(StartOffset, EndOffset)
  const lengths = chars.map((char, index) =>
    direction.length(char instanceof TextChar ? charInfos[index].Size : char.Size),
  )
  const hasJoining = charInfos.some((charInfo) => charInfo.IsJoining)
  if (hasJoining) measureWords(paragraph, { chars, formats, charInfos }, lengths)
  return { chars, formats, charInfos, lengths, wordEnds, hasJoining }
}
