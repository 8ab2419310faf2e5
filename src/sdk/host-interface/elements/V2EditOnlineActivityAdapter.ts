/*
 * Makes a slide from a cover picture and puts the element of a web activity on it. The slide has
 * to come first, because its id tells `addElements` where the element goes.
 */
import type { onlineActivityCreator } from '../../elements/online-activity/onlineActivityCreator'
import { SLIDE_HEIGHT, SLIDE_WIDTH } from '../../kernel/constants/slideSize'
import { injectable, type ServiceId } from '../../kernel/di/container'
import { serviceAccessor } from '../../kernel/di/serviceAccessor'
import { createElement } from './addElement'

export const IEditOnlineActivity: ServiceId<V2EditOnlineActivityAdapter> = Symbol('IEditOnlineActivity')

type OnlineActivity = Parameters<typeof onlineActivityCreator>[0] & {
  /** Address of a picture. */
  cover: string
}

/** Activities of the web, each on a slide of its own. Hosts record the steps themselves. */
@injectable()
export class V2EditOnlineActivityAdapter {
  addSlideAndGoto(cover: string): Promise<string | undefined> {
    return serviceAccessor.stageService.addSlideAndGoto({
      source: cover,
      size: { width: SLIDE_WIDTH, height: SLIDE_HEIGHT },
      keepIndependentSize: true,
      _isBackgroundAlone: true,
    })
  }

  /**
   * `cover` is split off, so the creator gets only the other fields. When it gives no record, the
   * new slide stays and `modelIds` is empty.
   */
  async createOnlineActivity({ cover, ...activity }: OnlineActivity) {
    const slideId = await this.addSlideAndGoto(cover)
    const record = await createElement('OnlineActivity', activity)
    const modelIds = record ? serviceAccessor.slideService.addElements([record], slideId, false) : []
    return { slideId, modelIds }
  }
}
