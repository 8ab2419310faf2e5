import type { Rect } from '../../kernel/base/PositionInfo'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { addElement } from './addElement'

export const IEditElementPinyin: ServiceId<V2EditElementPinyinAdapter> = Symbol('IEditElementPinyin')

@injectable()
export class V2EditElementPinyinAdapter {
  add(place: Rect) {
    return addElement('PinyinCard', place)
  }
}
