import type { Rect } from '../../../kernel/base/PositionInfo'
import type { SaveRecord } from '../../../kernel/base/SaveRecord'
import { ElementSaveInfoCreator } from '../../../save-info/elements/ElementSaveInfoParser'
import { emptyHanziInfo } from './HanziInfo'

/** A card with one empty cell, in which writing begins at once. */
export function hanziCardCreator(place: Rect): SaveRecord {
  return {
    ...ElementSaveInfoCreator(place),
    hanziList: [emptyHanziInfo],
    pronounceList: [],
    firstAdd: true,
    _type: 'HanziCard',
  }
}
