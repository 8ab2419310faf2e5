import { ruledPaperPlace } from '../../elements/ruled-paper/ruledPaperConstants'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { addElement } from './addElement'

export const IEditElementRuledPaper: ServiceId<V2EditElementRuledPaperAdapter> = Symbol('IEditElementRuledPaper')

@injectable()
export class V2EditElementRuledPaperAdapter {
  add() {
    return addElement('RuledPaper', ruledPaperPlace(serviceAccessor.slideService.getSize()))
  }
}
