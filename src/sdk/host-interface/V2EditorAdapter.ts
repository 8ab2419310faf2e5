import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IEditElement, type V2EditElementAdapter } from './V2EditElementAdapter'

export const IOrvuV2Editor: ServiceId<V2EditorAdapter> = Symbol('IOrvuV2Editor')

/** What hosts use while a courseware is edited. */
@injectable()
export class V2EditorAdapter {
  constructor(@inject(IEditElement) readonly element: V2EditElementAdapter) {}
}
