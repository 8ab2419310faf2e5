/*
 * Gives hosts the thumbnails of slides and the settings for them, on top of the thumbnails
 * service. The stage service is needed just for the default list of slides, which is read anew at
 * each call of `getThumbnails`. That call waits for the whole list, so one failed thumbnail
 * rejects it.
 */
import { orvuDepsContainer } from '../../kernel/di/container'
import { IStageService } from '../../kernel/ids/IStageService'
import { IThumbnailsService, type ThumbnailOptions } from '../../kernel/ids/IThumbnailsService'
import type { ThumbnailOutput } from '../../kernel/ids/IScreenshotService'
import { forward } from './forward'

export function createThumbnailApi() {
  const thumbnailsService = orvuDepsContainer.get(IThumbnailsService)
  const stageService = orvuDepsContainer.get(IStageService)
  return {
    ...forward(thumbnailsService, [
      'getThumbnailConfig',
      'mergeThumbnailConfig',
      'getFetchedThumbnails',
      'uploadThumbnails',
    ]),
    onThumbnailsChange: thumbnailsService.onChange,

    /** In the order of the ids. */
    getThumbnails: (
      slideIds = stageService.getSlideIds(),
      type: `${ThumbnailOutput}` = 'html',
      options?: ThumbnailOptions,
    ) => Promise.all(thumbnailsService.getThumbnails([...slideIds], type, options)),

    // The type of the options is derived from the service, so a change there reaches hosts without
    // an edit here.
    initThumbnailsBySlice: (options: Parameters<IThumbnailsService['initThumbnails']>[0]) =>
      thumbnailsService.initThumbnails(options),
  }
}
