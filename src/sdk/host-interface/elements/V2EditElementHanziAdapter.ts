import type { Rect } from '../../kernel/base/PositionInfo'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { addElement } from './addElement'

export const IEditElementHanzi: ServiceId<V2EditElementHanziAdapter> = Symbol('IEditElementHanzi')

@injectable()
export class V2EditElementHanziAdapter {
  add(place: Rect) {
    return addElement('HanziCard', place)
  }
}
