import { pinyin } from 'pinyin-pro'
import type { PartRecord } from './makePackage'
import { type Box, position } from './slideElements'

/** How the characters are read. The card finds the recordings itself, and its width follows from the text. */
export function pinyinCardElement(characters: string, box: Omit<Box, 'width'>): PartRecord {
  return {
    PinyinCard: {
      ...position({ ...box, width: box.height }),
      Pinyin: pinyin(characters, { toneType: 'none', v: true }),
      TonePinyin: pinyin(characters),
    },
  }
}
