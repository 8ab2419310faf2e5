import { sumBy } from 'lodash-es'
import { drawLetter, type Letter } from './letters'
import { stripToneMarks, type Pronounce } from '../pinyin/pinyinText'

/** The card is laid out in this height and drawn larger or smaller as a whole. Px, as everything here. */
export const CARD_HEIGHT = 170
const SIDE_PADDING = 12
const MIN_CONTENT_WIDTH = CARD_HEIGHT - 2 * SIDE_PADDING
/** Left and right of a word together. */
const WORD_MARGIN = 48
/** Words of thin letters only have some more. */
const THIN_WORD_MARGIN = 10
const LETTER_GAP = 6

export interface PlacedLetter extends Letter {
  /** From the left edge of the word's ink to that of the letter's. */
  x: number
}

/** A field with a word on writing lines, and its buttons below. */
export interface CardItem {
  word: string
  letters: PlacedLetter[]
  width: number
  /** Of the ink. */
  wordWidth: number
  /** Place of the word's first letter in the text. Tones that are merely offered have none. */
  start?: number
}

export interface CardText {
  /** Words with single spaces between. */
  tonePinyin?: string
  isTonePinyinsVisible?: boolean
  pronounceList?: Pronounce[]
}

/** Without the room around the word. */
function placeWord(word: string, start?: number): CardItem {
  let end = -LETTER_GAP
  const letters = Array.from(word, (character) => {
    const letter = { ...drawLetter(character), x: end + LETTER_GAP }
    end = letter.x + letter.width
    return letter
  })
  const wordWidth = Math.max(end, 0)
  const thinMargin = /^[il]+$/.test(stripToneMarks(word)) ? THIN_WORD_MARGIN : 0
  return { word, letters, start, wordWidth, width: wordWidth + thinMargin }
}

const withMargin = (margin: number) => (item: CardItem) => ({ ...item, width: item.width + margin })

/** The words of the card, which share the room that is left, and behind a single one the tones to choose from. */
export function layOutCard({ tonePinyin = '', isTonePinyinsVisible, pronounceList = [] }: CardText): CardItem[] {
  let start = 0
  const words = tonePinyin.split(' ').map((word) => {
    const item = placeWord(word, start)
    start += word.length + 1
    return item
  })
  const missing = MIN_CONTENT_WIDTH - sumBy(words, 'width')
  const margin = Math.max(WORD_MARGIN, missing / words.length)
  const tones = isTonePinyinsVisible ? pronounceList.map(({ toneName }) => placeWord(toneName)) : []
  return [...words.map(withMargin(margin)), ...tones.map(withMargin(WORD_MARGIN))]
}

export const pinyinCardWidth = (text: CardText) => sumBy(layOutCard(text), 'width') + 2 * SIDE_PADDING

/** Where the caret stands before, between and after the letters of a word, from the left edge of its ink. */
export function caretPlaces({ letters }: CardItem): number[] {
  const offset = LETTER_GAP / 2
  return [-offset, ...letters.map(({ x, width }) => x + width + offset)]
}
