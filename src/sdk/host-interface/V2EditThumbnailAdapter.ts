import type { Listener } from '../kernel/base/Emitter'
import { inject, injectable, type ServiceId } from '../kernel/di/container'
import type { ThumbnailOutput } from '../kernel/ids/IScreenshotService'
import { IThumbnailsService, type ThumbnailChange, type ThumbnailOptions } from '../kernel/ids/IThumbnailsService'

export const IEditThumbnailAdaptor: ServiceId<V2EditThumbnailAdapter> = Symbol('IEditThumbnailAdaptor')

@injectable()
export class V2EditThumbnailAdapter {
  constructor(@inject(IThumbnailsService) private thumbnailsService: IThumbnailsService) {}

  getThumbnails(slideIds: string[], type: `${ThumbnailOutput}`, options?: ThumbnailOptions) {
    return this.thumbnailsService.getThumbnails(slideIds, type, options)
  }

  onChange(callback: Listener<ThumbnailChange>) {
    return this.thumbnailsService.onChange(callback)
  }

  /** What the courseware service had when the courseware was opened. */
  fetchThumbnails() {
    return this.thumbnailsService.getFetchedThumbnails()
  }
}
