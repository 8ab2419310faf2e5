import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IEditGroup, type V2EditGroupAdapter } from './V2EditGroupAdapter'

export const IEditElement: ServiceId<V2EditElementAdapter> = Symbol('IEditElement')

/** What hosts can do to elements, by the names of the facades. A new facade is a line here and one in the module. */
@injectable()
export class V2EditElementAdapter {
  constructor(@inject(IEditGroup) readonly Group: V2EditGroupAdapter) {}
}
