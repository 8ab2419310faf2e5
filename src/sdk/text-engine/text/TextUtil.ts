import { DefaultFontBaseline, FontBaselineTable, lineHeightRatio } from '../fonts/fontMetrics'
import { List } from '../values/collections'
import type { RunProperty } from '../values/RunProperty'
import { CharPatterns } from './charPatterns'
import { TextChar, type Char } from './chars'
import { SimpleSegment } from './segments'

type FontFields = Pick<RunProperty, 'FontFamily' | 'FontSize'> & Partial<Pick<RunProperty, 'FontWeight'>>

const { English, Mongolian, ChineseSymbolNeedRotation, MarkerStringNeedRotation } = CharPatterns

/** Px. Measuring replaces it with the smallest font size that the page renders. */
let minimumFontSize = 12

export const TextUtil = {
  /** The next paragraph delimiter at or after an index, or the `Invalid` segment. */
  NextNewParagraph(chars: List<Char>, offset: number): SimpleSegment {
    if (!chars) throw new Error('chars cannot be null.')
    if (offset < 0) throw new Error('offset cannot less than 0.')
    if (offset > chars.Count) throw new Error('offset cannot larger than TextLength.')

    const all = chars.asArray()
    for (let index = offset; index < all.length; index++) {
      const text = all[index].TextCharObject
      if (text !== '\r' && text !== '\n') continue
      const isPair = text === '\r' && all[index + 1]?.TextCharObject === '\n'
      return new SimpleSegment(index, isPair ? 2 : 1)
    }
    return SimpleSegment.Invalid
  },

  /** Every form of a newline becomes the two chars "\r" and "\n". */
  GetCharsFromText(text?: string | null): List<TextChar> {
    const chars = new List<TextChar>()
    if (!text) return chars

    for (let index = 0; index < text.length; index++) {
      const unit = text.charCodeAt(index)
      if (unit === 0x0d || unit === 0x0a) {
        if (unit === 0x0d && text.charCodeAt(index + 1) === 0x0a) index++
        chars.push(new TextChar('\r'))
        chars.push(new TextChar('\n'))
      } else if (mayOpenPair(unit) && mayClosePair(text.charCodeAt(index + 1))) {
        chars.push(new TextChar(text.slice(index, index + 2)))
        index++
      } else {
        chars.push(new TextChar(text[index]))
      }
    }
    return chars
  },

  /** The engine treats no char as part of a ligature. */
  IsLigature(_text: string): boolean {
    return false
  },

  /** Whether columns turn the char sideways. */
  NeedRotation(text: string): boolean {
    if (!text) throw new Error()
    return English.test(text) || Mongolian.test(text) || ChineseSymbolNeedRotation.test(text)
  },

  IsMarkerStringNeedRotation(text: string): boolean {
    if (!text) throw new Error('Argument Null')
    return MarkerStringNeedRotation.test(text)
  },

  getActualFontInfo({ FontFamily, FontWeight = 'Normal', FontSize }: FontFields) {
    return { FontFamily, FontWeight, FontSize: Math.max(FontSize, minimumFontSize) }
  },

  setMinimumFontSize(size: number) {
    minimumFontSize = size
  },

  getMinimumFontSize(): number {
    return minimumFontSize
  },

  /** Px. */
  GetTextCharHeight(runProperty: FontFields): number {
    return actualFontSize(runProperty) * lineHeightRatio(firstFamily(runProperty))
  },

  /** Px from the top of the char's box. */
  GetFontBaseline(runProperty: FontFields): number {
    return actualFontSize(runProperty) * baselineOf(runProperty).baseline
  },

  /** Px. */
  GetFontTopline(runProperty: FontFields): number {
    return actualFontSize(runProperty) * baselineOf(runProperty).topline
  },

  /** Whether the matches of an editor's accepted-input expression make up the whole text. */
  IsValidInputByRegexString(expression?: RegExp | null, text?: string | null): boolean {
    return !text || !expression || text.match(expression)?.join('') === text
  },

  DomContains(container?: Node | null, node?: Node | null): boolean {
    return !!container && !!node && container.contains(node)
  },
}

/** A text has one paragraph more than this. */
export function countDelimiters(chars: List<Char>): number {
  let count = 0
  let delimiter = TextUtil.NextNewParagraph(chars, 0)
  for (; delimiter.Length; count++) delimiter = TextUtil.NextNewParagraph(chars, delimiter.EndOffset)
  return count
}

/** Every form of a newline among the chars becomes the pair "\r", "\n"; pairs keep their chars. */
export function PreHandleNewLine(chars: List<Char>): List<Char> {
  const handled = new List<Char>()
  const all = chars.asArray()
  for (let index = 0; index < all.length; index++) {
    const char = all[index]
    const text = char.TextCharObject
    if (text !== '\r' && text !== '\n') {
      handled.push(char)
    } else if (text === '\r' && all[index + 1]?.TextCharObject === '\n') {
      handled.push(char)
      handled.push(all[++index])
    } else {
      handled.push(new TextChar('\r'))
      handled.push(new TextChar('\n'))
    }
  }
  return handled
}

// The same classes as `Utf16Surrogates` and `Utf16Surrogates2`; long texts are cut unit by unit.
const mayOpenPair = (unit: number) => (unit >= 0xd800 && unit <= 0xdfff) || (unit >= 0x2300 && unit <= 0x23ff)
const mayClosePair = (unit: number) => (unit >= 0xdc00 && unit <= 0xdfff) || (unit >= 0xfe00 && unit <= 0xfe0f)

const actualFontSize = ({ FontSize }: FontFields) => Math.max(FontSize, minimumFontSize)

/** The metric tables know single names; a run prepared for drawing lists its fallbacks too. */
const firstFamily = ({ FontFamily }: FontFields) => FontFamily.split(',', 1)[0]

const baselineOf = (runProperty: FontFields) => FontBaselineTable[firstFamily(runProperty)] ?? DefaultFontBaseline
