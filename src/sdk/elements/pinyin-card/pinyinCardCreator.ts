import type { Rect } from '../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../kernel/base/SaveRecord'
import { ElementSaveInfoCreator } from '../../save-info/elements/ElementSaveInfoParser'
import { CARD_HEIGHT, pinyinCardWidth } from './cardLayout'
import { isToneSyllable, buildPronounceList } from '../pinyin/pinyinRecordings'

/** An empty card. */
export function pinyinCardCreator(place: Rect): SaveRecord {
  return {
    ...ElementSaveInfoCreator(place),
    pinyin: '',
    tonePinyin: '',
    isTonePinyinsVisible: false,
    pronounceList: [],
    brushes: [],
    _type: 'PinyinCard',
  }
}

/** Fills in the recordings that a file lacks. The height tells how large a card is drawn; its width follows from the text. */
export function preparePinyinInitData(card: SaveRecord): SaveRecord {
  const { pinyin = '', tonePinyin = '', height } = card
  const pronounceList = card.pronounceList?.length > 0 ? card.pronounceList : buildPronounceList(pinyin)
  const isTonePinyinsVisible = card.isTonePinyinsVisible && pronounceList.length > 1 && isToneSyllable(tonePinyin)
  const text = { tonePinyin, pronounceList, isTonePinyinsVisible }
  return { ...card, ...text, pinyin, width: (pinyinCardWidth(text) * height) / CARD_HEIGHT }
}
