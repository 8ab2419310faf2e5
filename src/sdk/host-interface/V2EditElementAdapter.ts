import { inject, injectable, type ServiceId } from '../kernel/di/container'
import { IEditElementCommon, type V2EditElementCommonAdapter } from './V2EditElementCommonAdapter'
import { IEditElementPicture, type V2EditElementPictureAdapter } from './V2EditElementPictureAdapter'
import { IEditGroup, type V2EditGroupAdapter } from './V2EditGroupAdapter'
import { IEditMenu, type V2EditMenuAdapter } from './V2EditMenuAdapter'

export const IEditElement: ServiceId<V2EditElementAdapter> = Symbol('IEditElement')

/** What hosts can do to elements, by the names of the facades. A new facade is a line here and one in the module. */
@injectable()
export class V2EditElementAdapter {
  constructor(
    @inject(IEditElementCommon) readonly common: V2EditElementCommonAdapter,
    @inject(IEditElementPicture) readonly Picture: V2EditElementPictureAdapter,
    @inject(IEditMenu) readonly Menu: V2EditMenuAdapter,
    @inject(IEditGroup) readonly Group: V2EditGroupAdapter,
  ) {}
}
