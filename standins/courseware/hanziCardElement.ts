import { pinyin } from 'pinyin-pro'
import type { PartRecord } from './makePackage'
import { type Box, position } from './slideElements'

/** The characters of a word with their readings in it. All else is looked up when the card is shown. */
export function hanziCardElement(word: string, box: Box): PartRecord {
  const readings = pinyin(word, { type: 'array' })
  return {
    HanziCard: {
      ...position(box),
      Character: word[0],
      Pinyin: readings[0],
      HanziList: [...word].map((Hanzi, index) => ({ HanziInfo: { Hanzi, Pinyin: readings[index] } })),
    },
  }
}
